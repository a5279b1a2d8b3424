pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Clubs
import Velkora.Ui

View {
    id: view

    required property ClubRecordDetailPart part
    readonly property var record: part.record

    SlidingPage {
        title: view.record.name
        onBack: view.part.onCloseClick()

        Panel {
            id: totals

            x: Theme.margin
            width: parent.width - 2 * x
            height: 196

            RowLayout {
                x: Theme.gap
                y: Theme.space
                width: parent.width - 2 * x

                Figure { objectName: "text_value_zong_shoushu"; text: view.record.hands; name: Lang.text("zong_shoushu") }
                Figure { text: Coins.text(view.record.buyIn); name: Lang.text("zong_dairu") }
                Figure { text: view.record.minutes; name: Lang.text("game_time") }
            }
            Row {
                anchors.horizontalCenter: parent.horizontalCenter
                y: 132

                Fact { objectName: "text_value_time"; iconName: "clock"; text: view.record.date }
                Fact { iconName: "chip"; text: view.record.stake; rightPadding: 0 }
            }
        }
        ScrollList {
            anchors {
                fill: parent
                margins: Theme.margin
                topMargin: totals.height + Theme.space
            }
            spacing: Theme.gap
            model: view.record.players

            delegate: PanelButton {
                id: line

                required property int index
                required property var modelData

                objectName: "player_" + (index + 1)
                pressable: false

                BodyText {
                    text: line.index + 1
                    color: Theme.grey
                    font.pixelSize: Theme.textLarge
                }
                Caption {
                    text: line.modelData.name
                    note: Lang.text("dairu") + ": " + Coins.text(line.modelData.buyIn) + "   " + Lang.text("shoushu") + ": " + line.modelData.hands
                }
                ScoreText {
                    objectName: "text_score"
                    Layout.preferredWidth: 168
                    score: line.modelData.score
                }
            }
        }
    }
}
