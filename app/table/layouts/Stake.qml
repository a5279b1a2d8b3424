import QtQuick
import Velkora.Ui

// Chips: one of them, and the amount. Centred on the item's place.
Item {
    id: stake

    property double amount
    property int size: 30
    property bool bare              // without its dark ground
    property bool brief: !bare      // shortened from six digits on
    property alias color: number.color
    readonly property alias text: number.text
    readonly property alias span: ground.width

    Rounded {
        id: ground

        anchors.centerIn: parent
        width: coin.width + number.width + stake.size
        height: Math.round(stake.size * 1.57)
        radius: height / 2
        color: stake.bare ? "transparent" : Qt.alpha(Theme.night, 0.69)

        Chip {
            id: coin

            x: 5
            y: 5
            width: ground.height - 10
            height: width
            amount: stake.amount
        }
        Digits {
            id: number

            x: coin.width + stake.size * 0.5
            middle: ground.height / 2
            text: stake.brief ? Coins.brief(stake.amount) : Coins.text(stake.amount)
            font.pixelSize: stake.size
        }
    }
}
