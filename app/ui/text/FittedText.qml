import QtQuick

// One line that gets smaller where it is too long: an amount is never cut.
BodyText {
    fontSizeMode: Text.HorizontalFit
    minimumPixelSize: 16
}
