import QtQuick

// Words of the new-player guide, with a tip towards what they speak of. It takes no touches.
Rounded {
    id: bubble

    property string text
    property real widest: 520
    property bool pointsUp
    property real tipX: width / 2
    property alias words: words

    z: 1
    width: Math.min(words.implicitWidth + 2 * Theme.space, widest)
    height: words.height + 2 * words.y
    radius: Theme.radius
    color: Theme.ivory

    PopUp on scale { running: bubble.visible }

    Rectangle {
        x: Math.max(Theme.space, Math.min(bubble.tipX, bubble.width - Theme.space)) - width / 2
        y: (bubble.pointsUp ? 0 : bubble.height) - height / 2
        width: 20
        height: 20
        rotation: 45
        antialiasing: true
        color: bubble.color
    }
    BodyText {
        id: words

        x: Theme.space
        y: font.pixelSize / 3
        width: bubble.width - 2 * x
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
        text: bubble.text
        color: Theme.night
        font.pixelSize: 24
    }
}
