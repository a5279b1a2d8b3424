import QtQuick
import Velkora.Ui

// One playing card by its code; 0, like every code without a face, shows the back. When the code changes, the card
// turns over.
Item {
    id: card

    property int code
    property bool darkened
    property int shown: -1          // the side that is seen: it changes while the card stands on its edge
    readonly property alias turning: flip.running

    function turnOver() { shown = Math.max(0, code) }

    objectName: "card_sprite"
    implicitWidth: 96
    implicitHeight: width * 127 / 96
    transform: Rotation {
        id: turn

        origin.x: card.width / 2
        axis { x: 0; y: 1; z: 0 }
    }

    Component.onCompleted: turnOver()
    onCodeChanged: if (shown >= 0) flip.restart()

    Picture {
        anchors.fill: parent
        antialiasing: true
        name: PictureFolder.card(card.shown < 0 ? card.code : card.shown)
    }
    Rounded {
        objectName: "card_mask"
        anchors.fill: parent
        visible: card.darkened
        radius: card.width / 12
        color: "black"
        opacity: 0.45
    }
    SequentialAnimation {
        id: flip

        NumberAnimation { target: turn; property: "angle"; to: 90; duration: Theme.slow / 2; easing.type: Easing.InCubic }
        ScriptAction { script: card.turnOver() }
        NumberAnimation { target: turn; property: "angle"; from: -90; to: 0; duration: Theme.slow / 2; easing.type: Easing.OutCubic }
    }
}
