import QtQuick
import QtQuick.Layouts
import Velkora.Lobby
import Velkora.Ui

View {
    id: view

    required property LobbyQuickPart part

    TitleBar {
        title: Lang.text("quick_game")
        canGoBack: false
    }
    Picture {
        anchors {
            bottom: actions.top
            bottomMargin: 36
        }
        width: parent.width
        height: width * 760 / 720
        name: "line"
    }
    Picture {
        anchors {
            left: parent.left
            right: parent.right
            bottom: actions.top
            margins: Theme.margin
        }
        height: 618     // fixed, so that it isn't drawn anew while the page makes room for a notice
        name: "hand"
    }
    Picture {
        anchors {
            bottom: actions.top
            bottomMargin: 58
            right: parent.right
            rightMargin: 48
        }
        width: 132
        height: 110
        name: "table/pile_small"
    }
    ColumnLayout {
        id: actions

        anchors {
            left: parent.left
            right: parent.right
            bottom: parent.bottom
            margins: Theme.margin
            bottomMargin: Theme.margin + 30     // clear of the middle tab
        }
        spacing: Theme.space

        MainButton {
            objectName: "create_room_btn"
            Layout.fillWidth: true
            icon.name: "plus"
            text: Lang.text("create_room")
            note: Lang.text("create_room_note")
            onClicked: view.part.onCreateRoomClick()
        }
        PlainButton {
            objectName: "join_room_btn"
            Layout.fillWidth: true
            icon.name: "keypad"
            text: Lang.text("enter_pin")
            note: Lang.text("enter_pin_note")
            onClicked: view.part.onJoinRoomClick()
        }
    }
}
