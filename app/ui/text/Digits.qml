import QtQuick

// Digits or capitals whose marks, not whose line box, are centred on the given height. Of two lines, the first is.
BodyText {
    property real middle

    y: middle + 0.357 * font.pixelSize - baselineOffset
    elide: Text.ElideNone
    font.bold: true
}
