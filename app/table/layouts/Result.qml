import QtQuick
import Velkora.Ui

// What a hand has brought a player or cost him.
Tag {
    property double amount          // 0: nothing is shown

    text: amount === 0 ? "" : (amount > 0 ? "+" : "\u2212") + Coins.brief(Math.abs(amount))
    color: Coins.color(amount)
    ground: Qt.alpha(Theme.night, 0.82)
    size: Theme.textBody
}
