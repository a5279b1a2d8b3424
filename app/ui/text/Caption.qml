import QtQuick
import QtQuick.Layouts

// A name, a quiet line under it, and under those whatever stands inside.
ColumnLayout {
    id: caption

    property string text
    property string note

    Layout.fillWidth: true
    spacing: 0

    BodyText {
        objectName: "name"
        Layout.fillWidth: true
        maximumLineCount: 1
        text: caption.text
        font.bold: true
    }
    BodyText {
        objectName: "note"
        Layout.fillWidth: true
        visible: text
        maximumLineCount: 1
        text: caption.note
        color: Theme.grey
        font.pixelSize: Theme.textSmall
    }
}
