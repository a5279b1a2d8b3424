import QtQuick
import Velkora.Launch
import Velkora.Ui

View {
    id: view

    required property LaunchScreenPart part
    readonly property bool picking: part.picker.shown

    // By its address, so that a player's start doesn't even read it.
    onPickingChanged: panel.setSource(picking ? "ServerPickerPanel.qml" : "", { picker: part.picker })

    Ground { }
    Brand { }
    Loader {
        id: panel

        anchors.fill: parent
    }
}
