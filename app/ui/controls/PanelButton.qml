import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T

// A row of a list that opens something. What stands inside is laid out from left to right.
T.AbstractButton {
    id: control

    property bool pressable: true
    default property alias content: line.data

    width: parent?.width ?? 0
    implicitHeight: 120
    focusPolicy: pressable ? Qt.StrongFocus : Qt.NoFocus

    background: Panel {
        color: control.down && control.pressable ? Theme.well : Theme.surface

        FocusRing {
            shown: control.visualFocus
            corner: Theme.radiusLarge
        }
    }

    RowLayout {
        id: line

        anchors {
            fill: parent
            leftMargin: Theme.space
            rightMargin: Theme.space
        }
        spacing: Theme.space
    }
}
