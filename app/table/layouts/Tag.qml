import QtQuick
import Velkora.Ui

// One word lying on cards or heads, centred on the item's place.
Item {
    id: tag

    property string text
    property bool light             // what everybody sees of a player; dark is for names of hands
    property color ground: light ? Theme.ivory : Theme.night
    property color color: light ? Theme.night : Theme.ivory
    property int size: Theme.textSmall
    readonly property alias span: pill.width
    // Small and bold, Devanagari runs together under its head line, and looks struck through.
    readonly property bool tall: Theme.isDevanagari(text)

    visible: text !== ""

    Rounded {
        id: pill

        anchors.centerIn: parent
        width: word.width + tag.size
        height: Math.round(tag.size * (tag.tall ? 1.8 : 1.5))
        radius: height / 2
        color: tag.ground

        Digits {
            id: word

            x: (parent.width - width) / 2
            middle: parent.height / 2 + (tag.tall ? 1 : 0)
            text: tag.text
            color: tag.color
            font.pixelSize: tag.size + (tag.tall ? 4 : 0)
            font.bold: !tag.tall
        }
    }
}
