pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Clubs
import Velkora.Ui

View {
    id: view

    required property JoinClubPart part

    SlidingPage {
        title: Lang.text("club_list")
        onBack: view.part.onCloseClick()
        tools: IconButton {
            objectName: "btn_filter"
            icon.name: "filter"
            onClicked: view.part.onShaiXuanClick()
        }

        SearchLine {
            id: search

            x: Theme.margin
            width: parent.width - 2 * x
            placeholderText: Lang.text("club_input_id_or_name")
            onSearched: words => view.part.onSearchClick(words)
        }
        RowList {
            objectName: "ListView"
            anchors.fill: parent
            anchors.topMargin: search.height + Theme.gap
            rows: view.part.found
            empty.iconName: "search"
            empty.title: Lang.text("club_no_found")

            delegate: ClubRow {
                id: entry

                required property var row

                club: row
                note: row.owner
                onClicked: view.part.onCellIconClick(row.key)

                SmallButton {
                    objectName: "Button_Apply"
                    visible: !entry.row.state
                    text: Lang.text("req_join")
                    onClicked: view.part.onCellJoinClick(entry.row.key)
                }
                FittedText {
                    objectName: "state"
                    Layout.preferredWidth: 168
                    Layout.preferredHeight: Theme.touch
                    visible: text
                    horizontalAlignment: Text.AlignHCenter
                    text: entry.row.state
                    color: Theme.green
                    font.pixelSize: 24

                    MouseArea { anchors.fill: parent }  // a second tap on the button that stood here opens no card
                }
            }
        }
    }
}
