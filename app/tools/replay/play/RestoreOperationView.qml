import QtQuick
import QtQuick.Layouts
import Velkora.Tools
import Velkora.Ui

// It takes the place of the room's bar, which is of no use in a replay: cards and chips stay in sight.
View {
    id: view

    required property RestoreOperationPart part

    Rectangle {
        id: strip

        width: parent.width
        height: Theme.insetTop + Theme.touch
        color: Theme.night

        MouseArea { anchors.fill: parent }
        RowLayout {
            anchors {
                fill: parent
                topMargin: Theme.insetTop
                leftMargin: Theme.tight
                rightMargin: Theme.tight
            }
            spacing: Theme.tight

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
    Rounded {
        anchors.horizontalCenter: parent.horizontalCenter
        y: strip.height + 44 // under the marquee
        width: 400
        height: lines.height + Theme.tight
        radius: Theme.radiusSmall
        color: Theme.shade

        Column {
            id: lines

            anchors.centerIn: parent
            width: parent.width - Theme.gap

            Line { objectName: "source"; text: view.part.lines[0] }
            Line { objectName: "file"; text: view.part.lines[1] }
            Line { objectName: "mode"; text: view.part.lines[2] }
        }
    }

    component Cell: TouchText {
        property string name

        Layout.fillWidth: true
        Layout.preferredWidth: 1
        text: Lang.text("test_control", [name])
    }
    component Line: FittedText {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        maximumLineCount: 1
        font.pixelSize: Theme.textSmall
    }
}
