import QtQuick

// The red point: something new waits here.
Rounded {
    id: badge

    property int count

    visible: count > 0
    width: Math.max(height, words.implicitWidth + 16)
    height: 34
    radius: 17
    color: Theme.red

    BodyText {
        id: words

        anchors.centerIn: parent
        text: badge.count
        color: "white"
        font.pixelSize: Theme.textSmall
        font.bold: true
    }
}
