import QtQuick
import Velkora.Table
import Velkora.Ui

// The upper edge: the menu, the room's name and number, and what concerns the room as a whole.
Item {
    id: bar

    required property TablePart part

    width: 720
    height: Theme.touch

    IconButton {
        objectName: "menu_btn"
        x: Theme.tight
        icon.name: "menu"
        badge: bar.part.incomingBuyIns.count
        onClicked: bar.part.panels.OnMenuButtonClick()
    }
    BodyText {
        objectName: "this_room_name"
        x: 108
        y: 8
        width: tools.x - x
        text: bar.part.room.name
        maximumLineCount: 1
        font.bold: true
    }
    BodyText {
        objectName: "table_id_txt"
        x: 108
        y: 46
        text: Lang.text("room_number", [bar.part.room.number])
        color: Theme.grey
        font.pixelSize: Theme.textSmall
    }
    Row {
        id: tools

        anchors.right: parent.right
        anchors.rightMargin: Theme.tight
        spacing: Theme.tight

        IconButton {
            objectName: "gps_btn"
            visible: bar.part.distance.forceGps
            icon.name: bar.part.distance.warning ? "warning" : "location"
            icon.color: bar.part.distance.warning ? Theme.rose : Theme.ivory
            onClicked: bar.part.distance.OnGpsButtonClick()
        }
        IconButton {
            objectName: "btn_share"
            icon.name: "share"
            onClicked: bar.part.commands.inviteFriends()
        }
        IconButton {
            objectName: "btn_lash_record"
            icon.name: "hands"
            onClicked: bar.part.panels.OnRecordButtonClick()
        }
    }
}
