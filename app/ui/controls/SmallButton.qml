import QtQuick

// A PlainButton for the end of a row.
PlainButton {
    implicitWidth: 168
    implicitHeight: Theme.touch
    leftPadding: Theme.tight
    rightPadding: Theme.tight
    font.pixelSize: 24
}
