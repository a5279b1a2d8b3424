import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Velkora.Ui

// One criterion for the list of tables, lit while it is `checked`.
T.AbstractButton {
    id: cell

    implicitWidth: row.implicitWidth + 2 * Theme.space
    implicitHeight: Theme.touch

    background: Rounded {
        y: Theme.tight
        height: cell.height - 2 * Theme.tight
        radius: Theme.radius
        color: cell.down ? Theme.night : cell.checked ? Theme.feltLight : Theme.well
        border.width: cell.checked ? 3 : 2
        border.color: cell.checked ? Theme.green : Theme.line

        FocusRing { shown: cell.visualFocus }
    }

    RowLayout {
        id: row

        anchors.centerIn: parent
        spacing: Theme.tight

        Icon {
            visible: name
            name: cell.icon.name
            size: 32
            color: label.color
        }
        BodyText {
            id: label

            text: cell.text
            color: cell.checked ? Theme.ivory : Theme.grey
        }
    }
}
