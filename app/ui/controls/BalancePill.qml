import QtQuick
import QtQuick.Layouts

// The player's coins. With canBuy it leads to the shop.
Rounded {
    id: pill

    property double coins
    property string text: Coins.text(coins)
    property string picture: "coin"
    property bool canBuy

    signal clicked

    implicitWidth: row.implicitWidth + Theme.tight + (canBuy ? Theme.tight : Theme.space)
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
        Icon {
            visible: pill.canBuy
            name: "plus"
            size: 36
            color: Theme.gold
        }
    }
    MouseArea {
        anchors.fill: parent
        anchors.margins: -12
        enabled: pill.canBuy
        onClicked: pill.clicked()
    }
}
