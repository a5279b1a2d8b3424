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
    property string clubIcon        // shown in its place

    implicitWidth: 400
    implicitHeight: 168
    horizontalPadding: Theme.space

    background: Panel { color: control.down ? Theme.well : Theme.surface }
    contentItem: RowLayout {
        spacing: Theme.space

        HeadPicture {
            visible: !control.clubIcon
            address: control.head
            size: 96
        }
        ClubIcon {
            Layout.preferredWidth: 96
            Layout.preferredHeight: 96
            visible: control.clubIcon
            number: control.clubIcon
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
            Row {
                Layout.topMargin: Theme.tight

                Fact { iconName: "chip"; text: control.stake }
                Fact { iconName: "players"; text: control.seats }
                Fact { iconName: "clock"; text: control.time }
            }
        }
    }
}
