pragma ComponentBehavior: Bound
import QtQuick
import Velkora.Table
import Velkora.Ui

// How the hands before this one ended, one to a page.
View {
    id: view

    required property LastRecordPart part

    SideSheet {
        part: view.part
        fromRight: true
        title: Lang.text("cur_round_num")

        ScrollList {
            id: list

            objectName: "record_list"
            anchors {
                fill: parent
                bottomMargin: pager.height + Theme.gap
            }
            model: view.part.players
            delegate: Item {
                id: line

                required property int index
                required property var modelData

                objectName: "record_panel" + (index + 1)
                width: list.width
                height: 184

                Rectangle {
                    x: Theme.space
                    width: parent.width - 2 * x
                    height: 2
                    color: Theme.line
                }
                HeadPicture {
                    x: 44
                    y: 26
                    address: line.modelData.head
                    ring: line.modelData.score > 0 ? Theme.gold : Theme.ivory
                }
                BodyText {
                    objectName: "nick_name_txt"
                    x: Theme.gap
                    y: 122
                    width: 144
                    horizontalAlignment: Text.AlignHCenter
                    maximumLineCount: 1
                    text: line.modelData.name
                    font.pixelSize: Theme.textSmall
                }
                CardRow {
                    anchors.verticalCenter: parent.verticalCenter
                    x: 172
                    codes: line.modelData.cards
                }
                ScoreText {
                    objectName: "score"
                    x: 376
                    width: parent.width - x - Theme.space
                    height: parent.height
                    score: line.modelData.score
                    text: Coins.total(score)
                }
            }
        }
        EmptyNote {
            anchors.centerIn: list
            width: parent.width - 2 * Theme.margin
            visible: view.part.totalRound === 0
            iconName: "hands"
            title: Lang.text("no_hands")
        }
        Pager {
            id: pager

            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            visible: count > 0
            page: view.part.page
            count: view.part.totalRound
            lastPage: view.part.lastPage
            onBack: view.part.onUpPageBtnClick()
            onForward: view.part.onDownPageBtnClick()
        }
    }
}
