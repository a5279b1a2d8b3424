pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Velkora.Help
import Velkora.Ui

View {
    id: view

    required property FeedbackRecordPart part

    SlidingPage {
        title: Lang.text("feedback_records")
        onBack: view.part.onClickBack()

        PagedList {
            id: list

            objectName: "scrollview"
            anchors {
                fill: parent
                leftMargin: Theme.margin
                rightMargin: Theme.margin
            }
            model: view.part.rows
            status: view.part.status
            empty.iconName: "records"
            empty.title: Lang.text("feedback_empty")
            onRetried: view.part.onClickRetry()

            delegate: T.AbstractButton {
                id: row

                required property int index
                required property feedbackRecord modelData

                objectName: "feedback_record" + (index + 1)
                width: list.width
                height: panel.implicitHeight
                onClicked: view.part.onClickFeedbackRecord(index)

                TextPanel {
                    id: panel

                    anchors.fill: parent
                    color: row.down ? Theme.well : Theme.surface

                    BodyText {
                        id: description

                        objectName: "feedback_text"
                        Layout.fillWidth: true
                        wrapMode: Text.Wrap
                        maximumLineCount: 2
                        elide: Text.ElideNone
                        text: row.modelData.description
                    }
                    BodyText {
                        objectName: "more_text"
                        Layout.topMargin: -Theme.gap
                        visible: description.truncated
                        text: "......"
                    }
                    RowLayout {
                        objectName: "reponsed_icon"
                        Layout.alignment: Qt.AlignRight
                        visible: row.modelData.replied
                        spacing: Theme.tight

                        Icon {
                            name: "check"
                            size: 32
                            color: Theme.green
                        }
                        BodyText {
                            text: Lang.text("feedback_replied")
                            color: Theme.green
                            font.pixelSize: Theme.textSmall
                            font.bold: true
                        }
                    }
                    DateLine {
                        datetime: row.modelData.datetime
                        number: row.modelData.f_id
                    }
                }
            }
        }
    }
}
