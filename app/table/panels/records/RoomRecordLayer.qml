pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Table
import Velkora.Ui

// How the room stands so far: every player's buy-in and total, who watches, and the room's own figures.
View {
    id: view

    required property RoomRecordPart part

    SideSheet {
        part: view.part
        title: Lang.text("room_record")

        ColumnLayout {
            anchors {
                fill: parent
                leftMargin: Theme.margin
                rightMargin: Theme.gap
            }
            spacing: 0

            Line {
                Layout.fillWidth: true
                implicitHeight: 48
                name: Lang.text("name")
                buyIn: Lang.text("buy_in")
                total: Lang.text("total_pot")
                color: Theme.grey
                size: Theme.textSmall
            }
            ScrollList {
                id: list

                objectName: "ListView_Room_Info"
                Layout.fillWidth: true
                Layout.fillHeight: true
                model: view.part.players
                delegate: Line {
                    required property int index
                    required property var modelData

                    objectName: "record_panel" + (index + 1)
                    width: list.width
                    height: 72
                    name: modelData.name
                    buyIn: Coins.text(modelData.buyIn)
                    total: Coins.total(modelData.total)
                    color: modelData.away ? Theme.grey : Theme.ivory
                    totalColor: modelData.away ? Theme.grey : Coins.color(modelData.total)
                }

                EmptyNote {
                    parent: list
                    anchors.centerIn: parent
                    width: parent.width - Theme.gap
                    visible: list.count === 0
                    iconName: "standings"
                    title: Lang.text("no_standings")
                }
            }
            Rule { }
            BodyText {
                objectName: "lang_lb_watch_people_title"
                Layout.preferredHeight: 64
                text: Lang.text("watch_people", [view.part.spectators.length])
                color: Theme.grey
                font.pixelSize: Theme.textSmall
            }
            PlainList {
                objectName: "ListView_watch_people"
                Layout.fillWidth: true
                Layout.preferredHeight: 96
                visible: count > 0
                orientation: ListView.Horizontal
                spacing: Theme.tight
                model: view.part.spectators
                delegate: HeadPicture {
                    required property string modelData

                    size: 76
                    address: modelData
                }
            }
            Rule { }
            GridLayout {
                Layout.topMargin: Theme.gap
                Layout.rightMargin: Theme.gap
                columns: 2
                rowSpacing: Theme.gap
                columnSpacing: Theme.gap

                Total { objectName: "round_num"; name: Lang.text("round"); text: Coins.text(view.part.round) }
                Total { objectName: "rem_time_value"; name: Lang.text("Rem_time"); text: view.part.timeLeft; visible: text }
                Total { objectName: "Max_pot_num"; name: Lang.text("Max_pot"); text: Coins.text(view.part.maxPot); Layout.row: 1 }
                Total { objectName: "Average_pot_num"; name: Lang.text("Average_pot"); text: Coins.text(view.part.avgPot) }
            }
        }
    }

    component Rule: Rectangle {
        Layout.fillWidth: true
        Layout.rightMargin: Theme.gap
        implicitHeight: 2
        color: Theme.line
    }
    component Total: Column {
        property alias name: name.text
        property alias text: value.text

        Layout.fillWidth: true
        Layout.preferredWidth: 1

        BodyText { id: name; width: parent.width; color: Theme.grey; font.pixelSize: Theme.textSmall }
        FittedText { id: value; width: parent.width; font.pixelSize: Theme.textLarge; font.bold: true }
    }
    component Line: Item {
        id: line

        property string name
        property string buyIn
        property string total
        property color color
        property color totalColor: color
        property int size: Theme.textBody

        BodyText {
            objectName: "nick_name_txt"
            width: 192
            leftPadding: 4      // the list cuts off what reaches out of it, such as the hook of a J
            height: parent.height
            maximumLineCount: 1
            text: line.name
            color: line.color
            font.pixelSize: line.size
        }
        FittedText {
            objectName: "buy_in_num"
            x: 200
            width: 132
            height: parent.height
            horizontalAlignment: Text.AlignRight
            text: line.buyIn
            color: line.color
            font.pixelSize: line.size
        }
        FittedText {
            objectName: "score"
            x: 348
            width: parent.width - x - Theme.gap
            height: parent.height
            horizontalAlignment: Text.AlignRight
            text: line.total
            color: line.totalColor
            font.pixelSize: line.size
            font.bold: line.size > Theme.textSmall
        }
    }
}
