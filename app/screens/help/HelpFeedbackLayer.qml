pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts
import Velkora.Help
import Velkora.Ui

View {
    id: view

    required property HelpFeedbackPart part

    SlidingPage {
        title: Lang.text("help_title")
        tools: RecordsButton {
            unread: view.part.unread
            onClicked: view.part.onClickFeedbackRecord()
        }
        onBack: view.part.onClickBack()

        ScrollColumn {
            anchors {
                fill: parent
                bottomMargin: ways.height + Theme.margin + Theme.gap
            }

            SectionTitle {
                Layout.topMargin: Theme.gap
                text: Lang.text("help_questions_title")
            }
            RowGroup {
                Repeater {
                    id: questions

                    model: view.part.questions

                    ListRow {
                        required property int index
                        required property string modelData

                        objectName: "panel_problem" + (index + 1)
                        text: modelData
                        wraps: true
                        arrow: true
                        last: index === questions.count - 1
                        onClicked: view.part.onClickProblem(index)
                    }
                }
            }
            BodyText {
                objectName: "text_userid"
                Layout.alignment: Qt.AlignHCenter
                Layout.topMargin: Theme.tight
                text: Lang.text("help_user_id") + view.part.userId
                color: Theme.grey
            }
        }
        ColumnLayout {
            id: ways

            anchors {
                left: parent.left
                right: parent.right
                bottom: parent.bottom
                margins: Theme.margin
            }
            spacing: Theme.gap

            PlainButton {
                objectName: "button_weixin"
                Layout.fillWidth: true
                icon.name: "chat"
                text: Lang.text("help_service")
                onClicked: view.part.onClickCopyWeixin()
            }
            MainButton {
                objectName: "button_feedback"
                Layout.fillWidth: true
                icon.name: "edit"
                text: Lang.text("feedback_title")
                onClicked: view.part.onClickAdviseFeedback()
            }
        }
    }
}
