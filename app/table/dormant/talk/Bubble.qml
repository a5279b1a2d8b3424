import QtQuick
import Velkora.Ui

// Words beside a head. The item's own position is the tip of the tail; the bubble grows away from it.
Item {
    id: bubble

    property alias text: words.text
    property bool leftwards
    property bool upwards

    Rounded {
        x: bubble.leftwards ? -width - 14 : 14
        y: bubble.upwards ? 32 - height : -36
        width: Math.max(24, words.contentWidth) + 2 * words.x
        height: words.height + 2 * words.y
        radius: Theme.radius
        color: Theme.card
        border.width: 2 // two long ones may meet in the middle of the table
        border.color: Theme.grey

        BodyText {
            id: words

            x: 20
            y: 14
            width: Math.min(Math.ceil(oneLine.implicitWidth), 240)
            horizontalAlignment: Text.AlignLeft
            color: Theme.cardInk
            font.pixelSize: 24
            wrapMode: Text.Wrap
            maximumLineCount: 4
        }
    }
    Picture {
        y: -16
        width: 18
        height: 24
        name: "chat/tail"
        transform: Scale { xScale: bubble.leftwards ? -1 : 1 }
    }
    BodyText {
        id: oneLine

        visible: false
        text: words.text
        font.pixelSize: words.font.pixelSize
    }
}
