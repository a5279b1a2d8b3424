pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts
import Velkora.Help
import Velkora.Ui

View {
    id: view

    required property FeedbackDetailPart part

    SlidingPage {
        title: Lang.text("feedback_detail_title")
        onBack: view.part.onClickBack()

        ScrollColumn {
            anchors.fill: parent
            visible: view.part.status === ListStatus.Loaded

            TextPanel {
                objectName: "record_bg"

                BodyText {
                    objectName: "feedback_text"
                    Layout.fillWidth: true
                    wrapMode: Text.Wrap
                    text: view.part.record.description
                }
                PictureTile {
                    id: tile

                    objectName: "image_frame"
                    visible: view.part.record.hasPicture

                    WebPicture {
                        objectName: "feedback_image"
                        anchors.centerIn: parent
                        width: tile.room * Math.min(1, aspect)
                        height: tile.room / Math.max(1, aspect)
                        address: view.part.record.thumbnail
                    }
                }
                DateLine {
                    datetime: view.part.record.datetime
                    number: view.part.record.f_id
                }
            }
            Repeater {
                model: view.part.rows

                TextPanel {
                    id: reply

                    required property int index
                    required property var modelData

                    objectName: "feedback_reponse" + (index + 1)
                    color: Theme.raised

                    BodyText {
                        text: Lang.text("feedback_reply")
                        font.bold: true
                    }
                    BodyText {
                        objectName: "reply_text"
                        Layout.fillWidth: true
                        wrapMode: Text.Wrap
                        text: reply.modelData.content
                    }
                    DateLine { datetime: reply.modelData.datetime }
                }
            }
        }
        Spinner {
            objectName: "list_loading"
            anchors.centerIn: parent
            visible: view.part.status === ListStatus.Loading
        }
        EmptyNote {
            objectName: "list_failed"
            anchors.centerIn: parent
            visible: view.part.status === ListStatus.Failed
            iconName: "warning"
            title: Lang.text("load_failed")
            action: Lang.text("try_again")
            onActed: view.part.onClickRetry()
        }
    }
}
