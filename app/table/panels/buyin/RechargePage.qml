pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Table
import Velkora.Ui

ColumnLayout {
    id: page

    required property RechargeTab tab

    spacing: Theme.space

    RowLayout {
        spacing: Theme.gap

        Repeater {
            model: 3

            AmountTile {
                required property int index

                objectName: "btn_goods" + (index + 1)
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                visible: index < page.tab.prices.length
                text: page.tab.prices[index] ?? ""
                picture: "coins" + (index + 1)
                pictureWidth: 168
                checked: index === page.tab.chosen
                onClicked: page.tab.OnChooseGoodsEvent(index)
            }
        }
    }
    FittedText {
        objectName: "lang_lb_buy_need_money"
        Layout.fillWidth: true
        Layout.fillHeight: true
        horizontalAlignment: Text.AlignHCenter
        text: page.tab.loading ? "" : page.tab.offer
        font.pixelSize: Theme.textTitle
        font.bold: true

        Spinner {
            objectName: "offers_loading"
            anchors.centerIn: parent
            visible: page.tab.loading
        }
    }
    MainButton {
        objectName: "lang_btn_recharge"
        Layout.fillWidth: true
        text: Lang.text(page.tab.prices.length > 0 || page.tab.loading ? "recharge" : "try_again")
        enabled: !page.tab.loading
        waiting: page.tab.ordering
        onClicked: page.tab.OnClickSureBuy()
    }
}
