import QtQuick
import QtQuick.Layouts
import Velkora.Ui

// The content of a page, one thing under the other between the page's margins. It scrolls if it has to.
ScrollArea {
    id: area

    default property alias rows: column.data

    contentHeight: column.implicitHeight + Theme.tight + Theme.space

    ColumnLayout {
        id: column

        x: Theme.margin
        y: Theme.tight
        width: area.width - 2 * x
        spacing: Theme.gap
    }
}
