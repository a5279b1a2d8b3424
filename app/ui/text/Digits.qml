import QtQuick

// Digits or capitals whose marks, not whose line box, are centred on the given height: the first line's, if there are two.
BodyText {
    property real middle

    y: middle + 0.357 * font.pixelSize - baselineOffset
    elide: Text.ElideNone
    font.bold: true
}
