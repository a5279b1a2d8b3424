import QtQuick
import QtQuick.Layouts
import Velkora.Table
import Velkora.Ui

// The tip box in all its forms. It grows with its words; beyond that they scroll.
View {
    id: view

    required property TipsPart part

    DialogFrame {
        closable: view.part.closable
        onClosed: view.part.OnCloseButtonClick()

        ScrollArea {
            id: area

            objectName: "info_scroll"
            Layout.fillWidth: true
            Layout.topMargin: view.part.closable ? Theme.wide : 0 // under the cross
            Layout.preferredHeight: Math.max(130, Math.min(contentHeight, 560))
            contentHeight: words.height

            Column {
                id: words

                x: Theme.gap
                y: Math.max(0, (area.height - height) / 2)
                width: area.width - 2 * Theme.gap
                spacing: Theme.gap

                Words {
                    objectName: "info"
                    visible: !view.part.priceForm && !view.part.rich
                    text: view.part.message
                    onTextChanged: area.contentY = 0
                }
                RichLabel {
                    objectName: "richText"
                    width: parent.width
                    visible: view.part.rich
                    text: view.part.rich ? view.part.message : ""
                }
                Words {
                    objectName: "Text_info"
                    visible: view.part.priceForm
                    bottomPadding: Theme.gap
                    text: Lang.text(view.part.vertical ? "partner_question_short" : "partner_question")
                }
                Price {
                    number: 1
                    visible: view.part.priceForm
                    label: Lang.text(view.part.vertical ? "partner_price_without" : "partner_price_now")
                    price: view.part.unbindPrice
                }
                Price {
                    number: 2
                    visible: view.part.priceForm
                    label: Lang.text(view.part.vertical ? "partner_price_with" : "partner_price_then")
                    price: view.part.bindPrice
                }
            }
        }
        RowLayout {
            Layout.topMargin: Theme.gap
            spacing: Theme.space

            PlainButton {
                objectName: "Button_bind"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                leftPadding: Theme.gap
                rightPadding: Theme.gap
                visible: view.part.priceForm
                text: Lang.text("to_bind")
                onClicked: view.part.OnCancelButtonClick()
            }
            MainButton {
                objectName: view.part.priceForm ? "Button_continue" : view.part.twoButtons ? "ok_btn_2" : "ok_btn_1"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                text: view.part.priceForm ? Lang.text("continue_pay") : view.part.okText
                onClicked: view.part.OnOKButtonClick()
            }
            PlainButton {
                objectName: "cancel_btn_2"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                visible: view.part.twoButtons && !view.part.priceForm
                text: view.part.cancelText
                onClicked: view.part.OnCancelButtonClick()
            }
        }
    }

    component Words: BodyText {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
        font.pixelSize: Theme.textLarge
        lineHeight: 1.1
    }
    component Price: Rounded {
        id: row

        property int number
        property string label
        property string price

        width: parent.width
        height: 76
        radius: Theme.radiusSmall
        color: Theme.well

        FittedText {
            objectName: "Text_cost" + row.number
            x: Theme.space
            width: row.width * 0.6 - x
            height: row.height
            text: row.label
            color: Theme.grey
        }
        FittedText {
            objectName: "Text_value" + row.number
            x: row.width * 0.6
            width: row.width - x - Theme.space
            height: row.height
            horizontalAlignment: Text.AlignRight
            text: row.price
            font.pixelSize: Theme.textLarge
            font.bold: true
        }
    }
}
