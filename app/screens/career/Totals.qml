import QtQuick
import QtQuick.Layouts
import Velkora.Ui

// Result and win rate, and behind them the figures that stand inside.
Panel {
    id: totals

    property double profit
    property string rate
    default property alias more: figures.data

    x: Theme.margin
    width: parent.width - 2 * x
    height: 128

    RowLayout {
        id: figures

        anchors.fill: parent
        anchors.margins: Theme.gap
        spacing: Theme.tight

        Figure {
            objectName: "text_value_yingkui"
            Layout.preferredWidth: 140
            text: Coins.signed(totals.profit)
            color: Coins.color(totals.profit)
            name: Lang.text("yingkui")
        }
        Figure { objectName: "text_value_shenglv"; text: totals.rate; name: Lang.text("shenglv") }
    }
}
