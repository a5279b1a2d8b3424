import QtQuick
import Velkora.Ui

// The square that a feedback's picture stands in.
Rounded {
    readonly property int room: 164     // for the picture

    implicitWidth: room + 2 * Theme.tight
    implicitHeight: implicitWidth
    radius: Theme.radiusSmall
    color: Theme.well
    border.width: 2
    border.color: Theme.line
}
