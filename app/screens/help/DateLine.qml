import QtQuick
import QtQuick.Layouts
import Velkora.Ui

// Under a feedback or a reply: when it was written, and the feedback's number.
RowLayout {
    id: line

    property string datetime
    property string number

    visible: datetime || number
    spacing: Theme.gap

    BodyText {
        objectName: "date_text"
        Layout.fillWidth: true
        maximumLineCount: 1
        text: line.datetime
        color: Theme.grey
        font.pixelSize: Theme.textSmall
    }
    BodyText {
        objectName: "order_text"
        Layout.maximumWidth: 360
        visible: line.number
        maximumLineCount: 1
        text: Lang.text("feedback_number") + line.number
        color: Theme.grey
        font.pixelSize: Theme.textSmall
    }
}
