import QtQuick
import QtQuick.Templates as T
import Velkora.Ui

// A pile of chips with its amount, to be chosen.
T.AbstractButton {
    id: tile

    property string picture
    property int pictureWidth

    implicitHeight: 172

    background: Rounded {
        radius: Theme.radius
        color: tile.checked || tile.down ? Theme.raised : Theme.well
        border.width: tile.checked ? 3 : 2
        border.color: tile.checked ? Theme.green : Theme.line
    }

    Picture {
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: amount.top
        width: tile.pictureWidth
        height: width * 0.6
        name: tile.picture
    }
    FittedText {
        id: amount

        anchors {
            left: parent.left
            right: parent.right
            bottom: parent.bottom
            margins: Theme.tight
        }
        height: 52
        horizontalAlignment: Text.AlignHCenter
        text: tile.text
        color: tile.checked ? Theme.ivory : Theme.grey
        font.bold: true
    }
}
