import QtQuick
import Velkora.Tools
import Velkora.Ui

View {
    id: view

    required property TestControlPart part

    visible: part.shown

    Rounded {
        objectName: "Panel_control"
        x: view.part.square.x
        y: view.part.square.y
        width: view.part.square.width
        height: view.part.square.height
        radius: Theme.radiusLarge
        color: "#667FC4E8" // in none of the game's colours: it isn't part of it

        MouseArea {
            anchors.fill: parent
            onPressed: mouse => view.part.onLayerTouch(mapToItem(view, mouse.x, mouse.y))
            onPositionChanged: mouse => view.part.onLayerTouch(mapToItem(view, mouse.x, mouse.y))
        }
        IconButton {
            objectName: "test_btn"
            anchors.centerIn: parent
            framed: true
            focusPolicy: Qt.NoFocus // a played tap would take the focus, and the press with it
            icon.name: "record"
            onClicked: view.part.onTestClick()
        }
        Rounded {
            anchors.bottom: parent.top
            anchors.bottomMargin: 4
            width: parent.width
            height: 40
            radius: Theme.radiusSmall
            color: Theme.shade

            FittedText {
                objectName: "Text_7"
                anchors.fill: parent
                horizontalAlignment: Text.AlignHCenter
                text: Lang.text("test_tools")
                font.pixelSize: Theme.textSmall
            }
        }
    }
}
