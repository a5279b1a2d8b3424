pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Table
import Velkora.Ui

// The room is over: everybody's result. The player's own line stands out.
View {
    id: view

    required property VipOverPart part
    readonly property int rowHeight: 96

    DialogFrame {
        title: Lang.text("game_over")
        closable: false

        ScrollList {
            id: list

            // Half a row shows that more follow.
            readonly property real rowsThatFit: Math.floor((view.height - 400) / view.rowHeight - 0.5) + 0.5

            objectName: "result_list"
            Layout.fillWidth: true
            Layout.preferredHeight: Math.min(count, rowsThatFit) * view.rowHeight
            visible: count > 0
            model: view.part.results
            delegate: Rectangle {
                id: line

                required property int index
                required property var modelData

                objectName: "result_panel" + (index + 1)
                width: list.width
                height: view.rowHeight
                radius: Theme.radius
                color: modelData.own ? Theme.raised : "transparent"

                RowLayout {
                    anchors {
                        fill: parent
                        leftMargin: Theme.gap
                        rightMargin: Theme.gap
                    }
                    spacing: Theme.gap

                    FittedText {
                        objectName: "number_text"
                        Layout.preferredWidth: 68
                        text: Lang.text("result_number", [line.index + 1])
                        color: line.index ? Theme.grey : Theme.gold
                        font.pixelSize: Theme.textSmall
                        font.bold: true
                    }
                    HeadPicture {
                        size: 72
                        address: line.modelData.head
                        ring: line.index ? Theme.ivory : Theme.gold
                    }
                    BodyText {
                        objectName: "name_txt"
                        Layout.fillWidth: true
                        maximumLineCount: 1
                        text: line.modelData.name
                        font.bold: line.modelData.own
                    }
                    ScoreText {
                        objectName: "score_txt"
                        Layout.maximumWidth: 200
                        score: line.modelData.score
                        text: Coins.total(score)
                    }
                }
            }
        }
        BodyText {
            Layout.fillWidth: true
            Layout.bottomMargin: Theme.gap
            visible: list.count === 0
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            text: Lang.text("no_hands")
            color: Theme.grey
        }
        MainButton {
            objectName: "back_btn"
            Layout.fillWidth: true
            text: Lang.text("back_to_lobby")
            onClicked: view.part.OnBackToLobbyButtonClick()
        }
    }
}
