import QtQuick
import QtQuick.Layouts
import Velkora.Tools
import Velkora.Ui

View {
    id: view

    required property ModeChoicePart part

    DialogFrame {
        title: Lang.text("test_panel_title")
        onClosed: view.part.onCloseClick()
        onPressedBeside: view.part.onPressedBeside()

        PickRow {
            objectName: "record_mode_btn"
            text: Lang.text("test_panel_record")
            checked: view.part.recording
            onClicked: view.part.onRecordClick()
        }
        PickRow {
            objectName: "replay_mode_btn"
            text: Lang.text("test_panel_replay")
            checked: !view.part.recording
            onClicked: view.part.onReplayClick()
        }
        RowLayout {
            visible: !view.part.recording
            spacing: Theme.gap

            TouchText {
                objectName: "local_btn"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                text: Lang.text("test_panel_local")
                onClicked: view.part.onLocalClick()
            }
            TouchText {
                objectName: "server_btn"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                text: Lang.text("test_panel_server")
                onClicked: view.part.onServerClick()
            }
        }
    }
}
