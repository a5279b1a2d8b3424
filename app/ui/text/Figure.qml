import QtQuick
import QtQuick.Layouts

// A value over its name. In a RowLayout they share the width evenly.
ColumnLayout {
    id: figure

    property string text
    property string name
    property color color: Theme.ivory

    Layout.fillWidth: true
    Layout.preferredWidth: 100
    spacing: 0

    FittedText {
        Layout.fillWidth: true
        Layout.preferredHeight: 52
        horizontalAlignment: Text.AlignHCenter
        text: figure.text
        color: figure.color
        font.pixelSize: Theme.textLarge
        font.bold: true
    }
    FittedText {
        Layout.fillWidth: true
        Layout.preferredHeight: 36
        horizontalAlignment: Text.AlignHCenter
        text: figure.name
        color: Theme.grey
        font.pixelSize: Theme.textSmall
    }
}
