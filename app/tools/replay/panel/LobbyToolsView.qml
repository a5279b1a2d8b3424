import QtQuick
import Velkora.Tools
import Velkora.Ui

View {
    id: view

    required property LobbyToolsPart part

    z: 100 // over the lobby's pages

    TouchText {
        objectName: "table_tools_btn"
        x: Theme.tight
        y: view.height - Theme.insetBottom - 212
        text: Lang.text("test_panel_open")
        onClicked: view.part.onEntryClick()
    }
}
