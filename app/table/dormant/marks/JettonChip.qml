import QtQuick
import Velkora.Ui

// A chip with its value on it. It is drawn large and shrinks with its label.
Picture {
    id: chip

    required property int image
    required property string betText
    required property int textSize

    width: 128
    height: 128
    scale: 0.6
    name: "table/jetton_" + image

    Digits {
        objectName: "bet_text"
        x: (chip.width - width) / 2
        middle: chip.height / 2
        text: chip.betText
        font.pixelSize: chip.textSize
        color: "black"
    }
}
