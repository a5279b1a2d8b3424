pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Lobby
import Velkora.Ui

// The price is the button.
View {
    id: view

    required property ShopPart part

    SlidingPage {
        title: Lang.text("shop")
        onBack: view.part.onCloseClick()
        tools: [
            BodyText {
                objectName: "lang_lb_my_coin"
                Layout.rightMargin: Theme.gap
                text: Lang.text("my_coin")
                font.pixelSize: Theme.textSmall
            },
            BalancePill {
                objectName: "text_my_gold"
                Layout.rightMargin: Theme.gap
                text: view.part.gold
            }
        ]

        PagedList {
            objectName: "goods"
            anchors {
                fill: parent
                leftMargin: Theme.margin
                rightMargin: Theme.margin
            }
            topMargin: Theme.margin
            model: view.part.goods
            empty.iconName: "shop"
            empty.title: Lang.text("shop_empty")

            delegate: PanelButton {
                id: cell

                required property int index
                required property var modelData

                objectName: "good_" + (index + 1)
                implicitHeight: 152
                pressable: false

                Picture {
                    Layout.preferredWidth: 150
                    Layout.preferredHeight: 120
                    name: "coins" + Math.min(cell.index + 1, 3)
                }
                FittedText {
                    objectName: "text_coin"
                    Layout.fillWidth: true
                    text: Coins.text(cell.modelData.num)
                    font.pixelSize: Theme.textLarge
                    font.bold: true
                }
                PlainButton {
                    objectName: "price_btn"
                    implicitWidth: 184
                    text: cell.modelData.price
                    waiting: view.part.ordered === cell.index
                    enabled: view.part.ordered < 0 || waiting
                    onClicked: view.part.buyCoin(cell.index)
                }
            }
        }
    }
}
