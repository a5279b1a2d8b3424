import QtQuick
import QtQuick.Layouts
import Velkora.Lobby
import Velkora.Ui

View {
    id: view

    required property LobbyQuickPart part

    TitleBar {
        id: titleBar

        title: Lang.text("quick_game")
        canGoBack: false
    }
    // Slow to draw: so it is drawn aside, and keeps its size while the page makes room for a notice.
    Item {
        y: (titleBar.height + actions.y - height) / 2
        width: parent.width
        height: 682

        Picture {
            anchors.bottom: parent.bottom
            anchors.bottomMargin: 36
            width: parent.width
            height: 760
            name: "line"
            asynchronous: true
        }
        Picture {
            anchors.fill: parent
            anchors.margins: Theme.margin
            name: "hand"
            asynchronous: true
        }
        Picture {
            anchors {
                bottom: parent.bottom
                bottomMargin: 58
                right: parent.right
                rightMargin: Theme.wide
            }
            width: 132
            height: 110
            name: "table/pile_small"
            asynchronous: true
        }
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
