import QtQuick
import QtQuick.Layouts
import Velkora.Ui

RowLayout {
    id: line

    property alias placeholderText: field.placeholderText
    property alias maximumLength: field.maximumLength

    signal searched(string words)

    spacing: Theme.tight

    TextEntry {
        id: field

        objectName: "TextField_Search"
        Layout.fillWidth: true
        onAccepted: line.searched(text)
    }
    IconButton {
        objectName: "btn_search"
        Layout.rightMargin: -Theme.tight    // its frame ends where the rows end
        icon.name: "search"
        framed: true
        onClicked: line.searched(field.text)
    }
}
