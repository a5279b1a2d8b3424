pragma ComponentBehavior: Bound
import QtQuick
import Velkora.Clubs
import Velkora.Ui

View {
    id: view

    required property ClubHomePart part
    readonly property var club: part.club

    SlidingPage {
        title: view.club.name
        onBack: view.part.onCloseClick()
        tools: [
            IconButton {
                objectName: "btn_notice"
                visible: view.part.manages
                icon.name: "bell"
                badge: view.part.badge
                onClicked: view.part.onNoticeClick()
            },
            IconButton {
                objectName: "btn_menu"
                icon.name: "menu"
                onClicked: view.part.onMenuClick()
            }
        ]

        Choices {
            id: tabs

            x: Theme.margin
            width: parent.width - 2 * x
            options: [Lang.text("games"), Lang.text("records")]
            index: view.part.showsRecords ? 1 : 0
            onChosen: index => index === 0 ? view.part.onTabGameClick() : view.part.onTabRecordsClick()
        }
        Item {
            anchors {
                fill: parent
                topMargin: tabs.height + Theme.gap
                bottomMargin: create.visible ? create.height + Theme.wide : 0
            }

            RowList {
                objectName: "ListView_Game"
                anchors.fill: parent
                visible: !view.part.showsRecords
                rows: view.part.tables
                empty.iconName: "quick"
                empty.title: Lang.text("club_no_game")
                empty.text: Lang.text(view.part.canCreateRoom ? "club_no_game_create" : "club_no_game_wait")

                delegate: TableRow {
                    required property var row

                    objectName: "table_" + row.key
                    name: row.name
                    by: row.creator
                    clubIcon: view.club.icon
                    stake: row.stake
                    seats: row.seats
                    time: row.minutes
                    onClicked: view.part.onTableClick(row.key)
                }
            }
            RowList {
                objectName: "ListView_Records"
                anchors.fill: parent
                visible: view.part.showsRecords
                rows: view.part.records
                empty.iconName: "records"
                empty.title: Lang.text("club_no_records")

                delegate: PanelButton {
                    id: record

                    required property var row

                    objectName: "record_" + row.key
                    onClicked: view.part.onRecordClick(row.key)

                    Caption { text: record.row.name; note: record.row.time }
                    Row {
                        Fact { iconName: "chip"; text: record.row.stake }
                        Fact { iconName: "clock"; text: record.row.minutes; rightPadding: 0 }
                    }
                    Icon { name: "arrow"; size: 32; color: Theme.grey }
                }
            }
        }
        MainButton {
            id: create

            objectName: "btn_create_game"
            x: Theme.margin
            y: parent.height - height - Theme.margin
            width: parent.width - 2 * x
            visible: view.part.canCreateRoom
            icon.name: "plus"
            text: Lang.text("create_game")
            onClicked: view.part.onCreateGameClick()
        }
    }
}
