pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Rooms
import Velkora.Ui

View {
    id: view

    required property LobbyWatchPart part

    TitleBar {
        id: titleBar

        title: Lang.text("watch")
        canGoBack: false

        OptionCell {
            objectName: "seat_btn"
            icon.name: "players"
            text: Lang.text("seat")
            checked: view.part.freeSeatsOnly
            onClicked: view.part.onEmptyClick()
        }
        OptionCell {
            objectName: "filter_btn"
            Layout.leftMargin: Theme.gap
            Layout.rightMargin: Theme.gap
            icon.name: "filter"
            text: Lang.text("shaixuan")
            checked: view.part.filtered
            onClicked: view.part.onFilterClick()
        }
    }
    EmptyNote {
        readonly property var lines: Lang.text(view.part.listIsNarrowed ? "table_list_no_match" : "table_list_empty").split("\n")

        objectName: "table_list_empty"
        anchors.centerIn: parent
        visible: list.count === 0
        iconName: view.part.listIsNarrowed ? "filter" : "watch"
        title: lines[0]
        text: lines.slice(1).join("\n")

        // It holds back for as long as the first list usually takes, so that it doesn't flash up before the tables.
        SequentialAnimation on opacity {
            PropertyAction { value: 0 }
            PauseAnimation { duration: 2 * Theme.slow }
            NumberAnimation { to: 1; duration: Theme.normal }
        }
    }
    PlainList {
        id: list

        objectName: "ListView"
        anchors {
            fill: parent
            topMargin: titleBar.height
            leftMargin: Theme.margin
            rightMargin: Theme.margin
        }
        topMargin: Theme.tight
        bottomMargin: Theme.wide    // clear of the middle tab
        spacing: Theme.gap
        model: view.part.tables
        delegate: TableRow {
            required property var row

            objectName: "table_" + row.key
            name: row.name
            by: row.club ? row.creator + "  ·  " + row.club : row.creator
            head: row.head
            stake: row.stake
            seats: row.seats
            time: row.minutes
            onClicked: view.part.onCellClick(row.key)
        }
        remove: Transition {
            NumberAnimation { property: "opacity"; to: 0; duration: Theme.quick }
        }
        displaced: Transition {
            NumberAnimation { property: "y"; duration: Theme.normal; easing.type: Easing.OutCubic }
        }
    }
}
