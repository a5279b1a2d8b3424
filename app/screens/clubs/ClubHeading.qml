import QtQuick
import QtQuick.Layouts
import Velkora.Ui

// A club's sign, name and number, one under the other.
ColumnLayout {
    id: heading

    required property var club

    Layout.fillWidth: true
    spacing: 0

    ClubIcon {
        Layout.alignment: Qt.AlignHCenter
        Layout.preferredWidth: 136
        Layout.preferredHeight: 136
        number: heading.club.icon
    }
    FittedText {
        objectName: "text_club_name"
        Layout.fillWidth: true
        Layout.preferredHeight: 60
        horizontalAlignment: Text.AlignHCenter
        text: heading.club.name
        font.pixelSize: Theme.textLarge
        font.bold: true
    }
    BodyText {
        objectName: "text_id"
        Layout.fillWidth: true
        horizontalAlignment: Text.AlignHCenter
        text: "ID: " + (heading.club.number || "000000")
        color: Theme.grey
        font.pixelSize: Theme.textSmall
    }
}
