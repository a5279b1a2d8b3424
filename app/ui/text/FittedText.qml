import QtQuick

// One line that gets smaller where it is too long: an amount or a control's words are never cut.
BodyText {
    fontSizeMode: Text.HorizontalFit
    minimumPixelSize: 16
}
