pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Velkora.Tools
import Velkora.Ui

// For developers: its words are names from the code, and the same in every language.
View {
    id: view

    required property TestSharePart part
    readonly property int rows: 10

    Ground { night: true }
    ColumnLayout {
        objectName: "panel"
        anchors {
            fill: parent
            margins: Theme.gap
            topMargin: Theme.gap + Theme.insetTop
            bottomMargin: Theme.gap + Theme.insetBottom
        }
        spacing: Theme.tight

        RowLayout {
            spacing: Theme.gap

            PlainButton {
                objectName: "change_btn"
                Layout.fillWidth: true
                text: "change img path"
                onClicked: view.part.onChangeBtnClick()
            }
            PlainButton {
                objectName: "close_btn"
                text: Lang.text("test_close")
                onClicked: view.part.onCloseBtnClick()
            }
        }
        Line {
            objectName: "imgpath_text"
            text: view.part.imgPath
            color: Theme.grey
        }
        GridLayout {
            rows: view.rows
            flow: GridLayout.TopToBottom
            rowSpacing: Theme.tight
            columnSpacing: Theme.tight

            Repeater {
                model: 2 * view.rows

                T.Button {
                    id: button

                    required property int index

                    objectName: "Button_" + (index + 1)
                    Layout.fillWidth: true
                    Layout.fillHeight: true
                    implicitWidth: Theme.touch
                    implicitHeight: Theme.touch
                    padding: Theme.tight
                    text: view.part.titles[index] ?? "Button"
                    onClicked: view.part.onCaseClick(index + 1)

                    background: Rounded {
                        radius: Theme.radiusSmall
                        color: button.down ? Theme.well : Theme.raised
                    }
                    contentItem: BodyText {
                        horizontalAlignment: Text.AlignHCenter
                        wrapMode: Text.WrapAnywhere
                        text: button.text
                        font.pixelSize: Theme.textSmall
                    }
                }
            }
        }
        Line {
            objectName: "result_text"
            text: view.part.result
            font.bold: true
        }
    }

    component Line: BodyText {
        Layout.fillWidth: true
        Layout.preferredHeight: 72
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.WrapAnywhere
        font.pixelSize: Theme.textSmall
    }
}
