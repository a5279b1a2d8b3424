import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Velkora.Help
import Velkora.Ui

View {
    id: view

    required property AdviseFeedbackPart part

    SlidingPage {
        title: Lang.text("feedback_title")
        tools: RecordsButton {
            unread: view.part.unread
            onClicked: view.part.onClickFeedbackRecord()
        }
        onBack: view.part.onClickBack()

        ScrollColumn {
            objectName: "panel_normal"
            anchors {
                fill: parent
                bottomMargin: next.height + Theme.margin + Theme.gap
            }
            visible: !view.part.sent

            TextBox {
                objectName: "input_problem"
                Layout.fillWidth: true
                implicitHeight: 400
                placeholderText: Lang.text("feedback_problem_hint")
                limit: view.part.maxCharacterCount
                countsDown: true
                text: view.part.problem
                onEdited: words => view.part.onInputProblem(words)
                onRefused: view.part.onProblemTooLong()
            }
            RowGroup {
                ListRow {
                    objectName: "problem_btn"
                    text: view.part.category || Lang.text("feedback_choose_kind")
                    note: view.part.category ? Lang.text("feedback_choose_kind") : ""
                    wraps: !view.part.category
                    arrow: true
                    last: true
                    onClicked: view.part.onClickSelectProblem()
                }
            }
            SectionTitle {
                Layout.fillWidth: true
                Layout.topMargin: Theme.tight
                wrapMode: Text.Wrap
                text: Lang.text("feedback_contact_hint")
            }
            TextEntry {
                objectName: "input_contact"
                Layout.fillWidth: true
                inputMethodHints: Qt.ImhEmailCharactersOnly | Qt.ImhNoAutoUppercase
                text: view.part.contact
                onTextChanged: view.part.onInputContact(text)
            }
            PictureTile {
                id: tile

                Layout.topMargin: Theme.gap

                T.Button {
                    id: add

                    objectName: "image_add"
                    anchors.fill: parent
                    visible: !view.part.hasPicture
                    onClicked: view.part.onClickAddImage()

                    Icon {
                        anchors.centerIn: parent
                        name: "picture"
                        size: 72
                        color: Theme.grey
                        opacity: add.down ? 0.6 : 1
                    }
                    FocusRing { shown: add.visualFocus }
                }
                Image {
                    objectName: "litimg_sprite"
                    anchors.centerIn: parent
                    width: tile.room
                    height: tile.room
                    visible: view.part.hasPicture
                    source: view.part.thumbnail
                    fillMode: Image.PreserveAspectFit
                    cache: false
                }
                IconButton {
                    objectName: "image_remove"
                    anchors {
                        left: parent.right
                        leftMargin: Theme.tight
                        top: parent.top
                        topMargin: -Theme.tight
                    }
                    visible: view.part.hasPicture
                    framed: true
                    icon.name: "close"
                    onClicked: view.part.onClickRemoveImage()
                }
            }
        }
        EmptyNote {
            objectName: "panel_result"
            anchors.centerIn: parent
            anchors.verticalCenterOffset: -next.height
            visible: view.part.sent
            iconName: "check"
            title: Lang.text("feedback_done_title")
            text: Lang.text("feedback_done_text")
        }
        MainButton {
            id: next

            objectName: view.part.sent ? "btn_finish" : "btn_send"
            anchors {
                left: parent.left
                right: parent.right
                bottom: parent.bottom
                margins: Theme.margin
            }
            focusPolicy: Qt.StrongFocus     // a word that the keyboard still holds goes into its field first
            text: Lang.text(view.part.sent ? "feedback_finish" : "feedback_send")
            onClicked: view.part.sent ? view.part.onClickFinish() : view.part.onClickSendAdvise()
        }
    }
}
