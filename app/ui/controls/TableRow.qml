import QtQuick
import QtQuick.Layouts

// A live table in a list: who opened it, stake, seats and time left.
PanelButton {
    id: control

    property string name
    property string by
    property int stake
    property string seats
    property string time
    property string head            // the address of his picture
    property string clubIcon        // shown in its place

    implicitHeight: 168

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
    Caption {
        text: control.name
        note: control.by

        Row {
            Layout.topMargin: Theme.tight

            Fact { iconName: "chip"; text: control.stake }
            Fact { iconName: "players"; text: control.seats }
            Fact { iconName: "clock"; text: control.time }
        }
    }
}
