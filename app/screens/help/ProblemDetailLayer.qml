import QtQuick
import QtQuick.Layouts
import Velkora.Help
import Velkora.Ui

View {
    id: view

    required property ProblemDetailPart part

    SlidingPage {
        title: Lang.text("help_answer_title")
        onBack: view.part.onClickBack()

        ScrollColumn {
            anchors.fill: parent

            TextPanel {
                BodyText {
                    objectName: "text_problem"
                    Layout.fillWidth: true
                    wrapMode: Text.Wrap
                    text: view.part.title
                    font.pixelSize: Theme.textLarge
                    font.bold: true
                }
                BodyText {
                    objectName: "text_content"
                    Layout.fillWidth: true
                    wrapMode: Text.Wrap
                    text: view.part.content
                }
            }
        }
    }
}
