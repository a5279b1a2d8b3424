import QtQuick
import QtQuick.Layouts
import Velkora.Ui

// Stands in for a page that this version doesn't have.
Item {
    id: page

    property alias title: bar.title
    property alias iconName: note.iconName

    signal play

    objectName: "MissingPage"

    TitleBar {
        id: bar

        canGoBack: false
    }
    EmptyNote {
        id: note

        anchors.centerIn: parent
        title: Lang.text("page_coming")

        LinkButton {
            objectName: "quick_link"
            Layout.alignment: Qt.AlignHCenter
            text: Lang.text("page_coming_play")
            onClicked: page.play()
        }
    }
}
