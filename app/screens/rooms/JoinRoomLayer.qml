pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Rooms
import Velkora.Ui

// Six digits to a friend's room; the sixth one starts.
View {
    id: view

    required property JoinRoomPart part

    Keys.onPressed: event => {
        const isDigit = event.key >= Qt.Key_0 && event.key <= Qt.Key_9
        event.accepted = isDigit || event.key === Qt.Key_Backspace
        if (isDigit)
            part.onNumberClick(event.key - Qt.Key_0)
        else if (event.accepted)
            part.onBackButton()
    }

    DialogFrame {
        title: Lang.text("enter_pin")
        onClosed: view.part.onButtonClose()
        onPressedBeside: view.part.onMaskClick()

        RowLayout {
            Layout.alignment: Qt.AlignHCenter
            spacing: Theme.gap

            Repeater {
                model: view.part.length

                Rounded {
                    id: box

                    required property int index
                    readonly property bool next: index === view.part.digits.length

                    implicitWidth: 84
                    implicitHeight: 104
                    radius: Theme.radiusSmall
                    color: Theme.well
                    border.width: next ? 3 : 2
                    border.color: next ? Theme.ivory : Theme.line

                    BodyText {
                        objectName: "text_number_" + (box.index + 1)
                        anchors.centerIn: parent
                        text: view.part.digits.charAt(box.index)
                        font.pixelSize: 56
                        font.bold: true
                    }
                }
            }
        }
        BodyText {
            Layout.fillWidth: true
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            text: Lang.text("enter_pin_with_friends")
            color: Theme.grey
        }
        GridLayout {
            columns: 3
            columnSpacing: Theme.gap
            rowSpacing: Theme.gap

            Repeater {
                model: 9

                DigitKey {
                    required property int index

                    digit: index + 1
                }
            }
            DigitKey {
                Layout.row: 3
                Layout.column: 1
                digit: 0
            }
            Key {
                objectName: "button_number_back"
                icon.name: "delete"
                onClicked: view.part.onBackButton()
            }
        }
    }

    component Key: PlainButton {
        Layout.fillWidth: true
        Layout.preferredWidth: 1
        font.pixelSize: Theme.textTitle
    }
    component DigitKey: Key {
        property int digit

        objectName: "button_number_" + digit
        text: digit
        onClicked: view.part.onNumberClick(digit)
    }
}
