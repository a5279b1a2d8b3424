import QtQuick
import QtQuick.Layouts
import Velkora.Ui

// A panel as high as the words and pictures in it.
Panel {
    id: panel

    default property alias rows: column.data

    Layout.fillWidth: true
    implicitHeight: column.implicitHeight + 2 * Theme.margin

    ColumnLayout {
        id: column

        x: Theme.margin
        y: Theme.margin
        width: panel.width - 2 * x
        spacing: Theme.gap
    }
}
