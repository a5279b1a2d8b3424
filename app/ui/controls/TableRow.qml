import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T

// A live table in a list: who opened it, stake, seats and time left.
T.AbstractButton {
    id: control

    property string name
    property string by
    property int stake
    property string seats
    property string time
    property string head            // the address of his picture

    implicitWidth: 400
    implicitHeight: 168
    padding: Theme.space

    background: Panel { color: control.down ? Theme.well : Theme.surface }
    contentItem: RowLayout {
        spacing: Theme.space

        HeadPicture {
            address: control.head
            size: 96
        }
        ColumnLayout {
            spacing: 0

            BodyText {
                Layout.fillWidth: true
                text: control.name
                font.bold: true
            }
            BodyText {
                Layout.fillWidth: true
                text: control.by
                color: Theme.grey
                font.pixelSize: Theme.textSmall
            }
            RowLayout {
                Layout.topMargin: Theme.tight
                spacing: Theme.tight

                Icon {
                    name: "chip"
                    size: 28
                    color: Theme.grey
                }
                Fact {
                    Layout.preferredWidth: 88
                    text: control.stake
                }
                Icon {
                    name: "players"
                    size: 28
                    color: Theme.grey
                }
                Fact {
                    Layout.preferredWidth: 72
                    text: control.seats
                }
                Icon {
                    name: "clock"
                    size: 28
                    color: Theme.grey
                }
                Fact { text: control.time }
            }
        }
    }

    component Fact: BodyText {
        font.pixelSize: Theme.textSmall
    }
}
