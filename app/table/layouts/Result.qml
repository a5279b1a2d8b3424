import QtQuick
import Velkora.Ui

// What a hand has brought a player or cost him, centred on the item's place.
Item {
    id: result

    property double amount          // 0: nothing is shown
    property int size: Theme.textBody
    readonly property alias text: number.text

    visible: amount !== 0

    Rounded {
        anchors.centerIn: parent
        width: number.width + result.size
        height: Math.round(result.size * 1.5)
        radius: height / 2
        color: "#D00A1F1A"

        Digits {
            id: number

            x: (parent.width - width) / 2
            middle: parent.height / 2
            text: (result.amount > 0 ? "+" : "\u2212") + Coins.brief(Math.abs(result.amount))
            color: Coins.color(result.amount)
            font.pixelSize: result.size
        }
    }
}
