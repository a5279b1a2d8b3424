import QtQuick

// What somebody has won or lost.
FittedText {
    property double score

    horizontalAlignment: Text.AlignRight
    text: Coins.signed(score)
    color: Coins.color(score)
    font.pixelSize: Theme.textLarge
    font.bold: true
}
