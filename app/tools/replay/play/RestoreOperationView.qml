import QtQuick
import QtQuick.Layouts
import Velkora.Tools
import Velkora.Ui

// It takes the place of the room's bar, which is of no use in a replay: cards and chips stay in sight.
View {
    id: view

    required property RestoreOperationPart part

    Rectangle {
        width: parent.width
        height: Theme.insetTop + Theme.touch
        color: Theme.night

        MouseArea { anchors.fill: parent }
        RowLayout {
            anchors {
                fill: parent
                topMargin: Theme.insetTop
                leftMargin: Theme.gap
                rightMargin: Theme.tight
            }
            spacing: Theme.tight

            Column {
                Layout.fillWidth: true

                Line { objectName: "source"; text: view.part.lines[0] }
                Line { objectName: "file"; text: view.part.lines[1] }
                Line { objectName: "mode"; text: view.part.lines[2] }
            }
            Cell {
                objectName: "speed_btn"
                name: Lang.text(view.part.fast ? "test_speed_fast" : "test_speed_normal")
                onClicked: view.part.onSpeedClick()
            }
            Cell {
                objectName: "pause_btn"
                name: Lang.text(view.part.playing ? "test_playing" : "test_paused")
                onClicked: view.part.onPauseClick()
            }
            Cell {
                objectName: "exit_btn"
                name: Lang.text("test_exit")
                onClicked: view.part.onExitClick()
            }
        }
    }

    component Cell: TouchText {
        property string name

        Layout.preferredWidth: 108
        leftPadding: Theme.tight
        rightPadding: Theme.tight
        font.pixelSize: Theme.textSmall
        text: Lang.text("test_control", [name])
    }
    component Line: FittedText {
        width: parent.width
        height: 27
        maximumLineCount: 1
        font.pixelSize: 18
    }
}
