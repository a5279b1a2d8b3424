import QtQuick
import Velkora.Launch
import Velkora.Ui

View {
    id: view

    required property UpdatePart part

    Ground { }
    Brand { }
    MouseArea {
        objectName: "bg"
        anchors.fill: parent
        onClicked: view.part.ClickUpdateInfo()
    }
    Loader {            // most starts have nothing to tell
        anchors {
            left: parent.left
            right: parent.right
            bottom: parent.bottom
            margins: Theme.margin
            bottomMargin: 2 * Theme.wide + Theme.insetBottom
        }
        active: view.part.message || view.part.updating || view.part.failed
        Component.onCompleted: setSource("UpdateProgress.qml", { part: view.part })
    }
    Loader {
        anchors.fill: parent
        visible: false
        asynchronous: true
        source: "Rehearsal.qml" // by address, so that loading this scene doesn't wait for all that it uses
    }
}
