import QtQuick
import Velkora.Ui

// Chips: one in the colour of the amount, and the amount. Centred on the item's place.
Item {
    id: stake

    property double amount
    property int size: 30
    property bool bare              // without its dark ground
    property bool brief: !bare      // shortened from six digits on
    property alias color: number.color
    readonly property alias text: number.text
    readonly property alias span: ground.width
    readonly property int chip: amount < 100 ? 1 : amount < 1000 ? 2 : amount < 10000 ? 3 : amount < 100000 ? 4 : 5

    Rounded {
        id: ground

        anchors.centerIn: parent
        width: coin.width + number.width + stake.size
        height: Math.round(stake.size * 1.57)
        radius: height / 2
        color: stake.bare ? "transparent" : "#B00A1F1A"

        Picture {
            id: coin

            x: 5
            y: 5
            width: ground.height - 10
            height: width
            name: "table/chip_" + stake.chip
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
