import QtQuick
import QtQuick.Layouts
import Velkora.Ui

// A club in a list. What stands inside comes at its end.
PanelButton {
    id: control

    required property var club
    property string note
    property bool showsTables

    objectName: "club_" + club.key
    implicitHeight: 168

    ClubIcon {
        Layout.preferredWidth: 112
        Layout.preferredHeight: 112
        number: control.club.icon
    }
    Caption {
        text: control.club.name
        note: control.note

        Row {
            topPadding: Theme.tight

            Fact { objectName: "Text_Players"; iconName: "players"; text: control.club.members }
            Fact { objectName: "Text_Rooms"; visible: control.showsTables; iconName: "quick"; text: control.club.tables }
            Fact { iconName: "crown"; text: control.club.level }
        }
    }
}
