pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Common
import Velkora.Ui

// A message with one button or two. The box grows with its words; beyond that they scroll.
View {
    id: view

    required property LBTipsPart part
    readonly property int mostText: 560
    readonly property int leastText: part.tall ? 460 : part.low ? 80 : 130

    DialogFrame {
        ScrollArea {
            id: area

            objectName: "info_scorll"
            Layout.fillWidth: true
            Layout.preferredHeight: Math.max(view.leastText, Math.min(contentHeight, view.mostText))
            contentHeight: words.height
            interactive: view.part.scrolls && overflows

            Column {
                id: words

                x: Theme.gap
                y: view.part.tall ? 0 : Math.max(0, (area.height - height) / 2)
                width: area.width - 2 * Theme.gap
                spacing: Theme.gap

                Words {
                    objectName: "info"
                    text: view.part.updatePrompt ? "" : view.part.message
                    onTextChanged: area.contentY = 0
                }
                Words {
                    objectName: "second_line"
                    text: view.part.secondLine
                    color: view.part.secondColor
                }
                RichLabel {
                    objectName: "rich_info"
                    width: parent.width
                    visible: view.part.updatePrompt
                    text: view.part.updatePrompt ? view.part.message : ""
                }
            }
        }
        CheckMark {
            objectName: "checkbox_notTips"
            Layout.leftMargin: Theme.gap
            visible: view.part.updatePrompt
            text: Lang.text("dont_tip")
            checked: view.part.dontAskAgain
            onToggled: view.part.dontAskAgain = checked
        }
        RowLayout {
            Layout.topMargin: Theme.gap
            spacing: Theme.space

            MainButton {
                objectName: view.part.danger ? "" : "ok_btn"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                visible: !view.part.danger
                text: view.part.okText
                onClicked: view.part.OkClick()
            }
            PlainButton {
                objectName: view.part.danger ? "ok_btn" : ""
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                visible: view.part.danger
                danger: true
                text: view.part.okText
                onClicked: view.part.OkClick()
            }
            PlainButton {
                objectName: "cancel_btn"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                visible: text
                text: view.part.cancelText
                onClicked: view.part.CancelClick()
            }
        }
    }

    component Words: BodyText {
        width: parent.width
        visible: text
        horizontalAlignment: view.part.tall ? Text.AlignLeft : Text.AlignHCenter
        wrapMode: Text.Wrap
        font.pixelSize: view.part.tall ? Theme.textBody : Theme.textLarge
        lineHeight: 1.1
    }
}
