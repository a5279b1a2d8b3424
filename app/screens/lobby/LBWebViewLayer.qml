import QtQuick
import Velkora.Lobby
import Velkora.Ui

// A web page under the title bar. Where there is no web view the panel stays white.
View {
    id: view

    required property LBWebViewPart part

    SlidingPage {
        title: Lang.text("web_page_title")
        transform: Translate { x: view.part.closing ? view.width : 0 }
        onBack: view.part.onBackClick()

        Rectangle {
            objectName: "web_place"
            anchors.fill: parent
            color: "white"

            Loader {
                anchors.fill: parent
                Component.onCompleted: {
                    if (view.part.hasWebView)
                        setSource("LBWebView.qml", { part: view.part })
                }
            }
        }
    }
}
