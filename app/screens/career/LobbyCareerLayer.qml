pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Career
import Velkora.Ui

View {
    id: view

    required property LobbyCareerPart part
    readonly property var sums: part.totals

    TitleBar {
        id: titleBar

        title: Lang.text("career")
        canGoBack: false
    }
    Choices {
        id: periods

        x: Theme.margin
        y: titleBar.height
        width: view.width - 2 * x
        options: [Lang.text("today"), Lang.text("week"), Lang.text("month")]
        index: view.part.period - 1
        onChosen: index => view.part.choiceTotalTab(index + 1)
    }
    Totals {
        id: totals

        y: periods.y + periods.height + Theme.gap
        profit: view.sums.profit
        rate: view.sums.rate

        Figure { objectName: "text_value_jushu"; text: view.sums.games; name: Lang.text("jushu") }
        Figure { objectName: "text_value_shoushu"; text: view.sums.hands; name: Lang.text("shoushu") }
    }
    RowList {
        objectName: "ListView"
        anchors.fill: parent
        anchors.topMargin: totals.y + totals.height + Theme.tight
        rows: view.part.rooms
        quiet: true
        empty.iconName: "career"
        empty.title: Lang.text("career_empty")
        empty.text: Lang.text("career_empty_note")

        delegate: Titled {
            id: room

            required property var row

            title: row.title

            PanelButton {
                objectName: "room_" + room.row.roomId
                onClicked: view.part.showDetail(room.row.key)

                Caption { text: room.row.name; note: room.row.time }
                ScoreText {
                    objectName: "text_score"
                    Layout.preferredWidth: 200
                    score: room.row.score
                }
            }
        }
    }
}
