import QtQuick
import QtQuick.Layouts

// The player's coins.
Rounded {
    id: pill

    property double coins
    property string text: Coins.text(coins)
    property string picture: "coin"

    implicitWidth: row.implicitWidth + Theme.tight + Theme.space
    implicitHeight: 64
    radius: 32
    color: Theme.well
    border.width: 2
    border.color: Theme.line

    RowLayout {
        id: row

        x: Theme.tight
        height: parent.height
        spacing: Theme.gap

        Picture {
            Layout.preferredWidth: 48
            Layout.preferredHeight: 48
            name: pill.picture
        }
        BodyText {
            text: pill.text
            font.bold: true
        }
    }
}
