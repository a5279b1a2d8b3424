pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts
import Velkora.Help
import Velkora.Ui

View {
    id: view

    required property ProblemClassifyPart part

    SlidingPage {
        title: Lang.text("feedback_choose_kind")
        onBack: view.part.onClickBack()

        ScrollColumn {
            anchors.fill: parent

            Group {
                name: "lobby"
                title: Lang.text("feedback_kind_lobby")
                categories: view.part.lobbyProblems
            }
            Group {
                name: "game"
                title: Lang.text("feedback_kind_game")
                categories: view.part.gameProblems
            }
        }
    }

    component Group: ColumnLayout {
        id: group

        property string name
        property string title
        property alias categories: rows.model

        Layout.topMargin: Theme.gap
        spacing: Theme.gap

        SectionTitle {
            Layout.fillWidth: true
            text: group.title
        }
        RowGroup {
            visible: rows.count > 0

            Repeater {
                id: rows

                ListRow {
                    required property int index
                    required property string modelData

                    objectName: group.name + "_problem" + (index + 1)
                    text: modelData
                    pressable: true
                    last: index === rows.count - 1
                    onClicked: view.part.onClickProblemClassify(modelData)
                }
            }
        }
    }
}
