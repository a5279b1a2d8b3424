pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Table
import Velkora.Ui

// How many chips the player brings to the table.
View {
    id: view

    required property BringInPart part

    DialogFrame {
        title: Lang.text("buy_in_title")
        onClosed: view.part.CloseClick()

        Choices {
            Layout.fillWidth: true
            options: [Lang.text("recharge_tag"), Lang.text("bringin_tag")]
            index: view.part.recharges ? 0 : 1
            disabledIndex: view.part.canBringIn ? -1 : 1
            onChosen: index => index === 0 ? view.part.OnClickRechargeTag() : view.part.OnClickBringInTag()
        }
        StackLayout {
            currentIndex: view.part.recharges ? 0 : 1

            RechargePage { tab: view.part.recharge }
            ColumnLayout {
                spacing: Theme.space

                RowLayout {
                    spacing: Theme.gap

                    Repeater {
                        model: view.part.icons

                        AmountTile {
                            required property int index
                            required property double modelData

                            objectName: "btn_bringin" + (index + 1)
                            Layout.fillWidth: true
                            Layout.preferredWidth: 1
                            text: Coins.text(modelData)
                            picture: index < 2 ? "table/pile_small" : "table/pile_large"
                            pictureWidth: 104 + 24 * index
                            checked: index === view.part.litIcon
                            onClicked: view.part.OnChooseBringinIconEvent(index)
                        }
                    }
                }
                FittedText {
                    objectName: "lang_lb_need_bringin_coin"
                    Layout.fillWidth: true
                    Layout.preferredHeight: 88
                    horizontalAlignment: Text.AlignHCenter
                    text: Lang.text("bring_in_value", [Coins.text(view.part.bringinValue)])
                    font.pixelSize: 56
                    font.bold: true
                }
                SlideBar {
                    objectName: "Slider_bringin_value"
                    Layout.fillWidth: true
                    Layout.topMargin: -Theme.gap
                    options: Array.from(view.part.stops, amount => Coins.brief(amount))
                    value: view.part.stop
                    onPressedChanged: if (!pressed) view.part.OnClickSliderEvent(Math.round(value))
                }
                MainButton {
                    objectName: "lang_btn_bringin"
                    Layout.fillWidth: true
                    text: Lang.text("bringin")
                    onClicked: view.part.OnClickBringin()
                }
            }
        }
        RowLayout {
            spacing: Theme.gap

            FittedText {
                objectName: "lang_lb_my_money"
                Layout.fillWidth: true
                text: Lang.text("my_left_money", [Coins.text(view.part.gold)])
                color: Theme.grey
            }
            BodyText {
                objectName: "seat_kept"
                visible: view.part.secondsLeft > 0
                text: Lang.text("seat_kept", [view.part.secondsLeft])
                color: Theme.grey
            }
        }
    }
}
