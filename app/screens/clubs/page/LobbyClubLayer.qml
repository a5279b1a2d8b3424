pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Clubs
import Velkora.Ui

View {
    id: view

    required property LobbyClubPart part

    TitleBar {
        id: titleBar

        title: Lang.text("club")
        canGoBack: false

        IconButton {
            objectName: "Button_Add"
            Layout.rightMargin: Theme.tight
            icon.name: "plus"
            framed: true
            onClicked: view.part.onAddClubClick()
        }
    }
    RowList {
        objectName: "ListView"
        anchors.fill: parent
        anchors.topMargin: titleBar.height
        rows: view.part.clubs
        empty.iconName: "clubs"
        empty.title: Lang.text("club_no_join_club")
        empty.action: Lang.text("club_join")
        empty.onActed: view.part.onJoinClubClick()

        delegate: Titled {
            id: entry

            required property var row

            title: row.title

            ClubRow {
                club: entry.row
                note: "ID " + (club.number || "0")
                showsTables: true
                onClicked: view.part.onCellClick(club.key)

                Badge {
                    objectName: "Image_Red"
                    Layout.preferredWidth: width
                    count: entry.row.badge
                }
                Icon {
                    name: "arrow"
                    size: 32
                    color: Theme.grey
                }
            }
        }
    }
    MouseArea {
        anchors.fill: parent
        visible: view.part.choosing
        objectName: "Button_Mask"
        onClicked: view.part.onAddTipsClose()

        MouseArea { anchors.fill: choices }     // a touch on its edge doesn't close it
        RowGroup {
            id: choices

            objectName: "Panel_Tips_Bg"
            x: view.width - width - Theme.margin
            y: titleBar.height
            raised: true
            color: Theme.raised

            ListRow {
                objectName: "create_btn"
                icon.name: "edit"
                text: Lang.text("club_create")
                pressable: true
                onClicked: view.part.onCreateClubClick()
            }
            ListRow {
                objectName: "join_btn"
                icon.name: "search"
                text: Lang.text("club_join")
                pressable: true
                last: true
                onClicked: view.part.onJoinClubClick()
            }
        }
    }
}
