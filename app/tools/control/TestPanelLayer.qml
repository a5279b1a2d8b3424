import QtQuick
import QtQuick.Layouts
import Velkora.Tools
import Velkora.Ui

View {
    id: view

    required property TestPanelPart part

    DialogFrame {
        objectName: "Panel_TestPanel"
        title: Lang.text("test_tools")
        onClosed: view.part.onClickClose()

        GridLayout {
            columns: 2
            rowSpacing: Theme.tight

            Heading { text: Lang.text("test_play_mode_now") }
            Value { objectName: "Text_runmode"; text: view.part.playMode }
            Heading { text: Lang.text("test_memory") }
            Value { objectName: "Text_mem"; text: view.part.memory }
            Heading { text: Lang.text("test_traffic") }
            Value { objectName: "Text_net"; text: view.part.traffic }
        }
        GridLayout {
            columns: 2
            columnSpacing: Theme.gap
            rowSpacing: Theme.gap

            Tool {
                objectName: "Button_startRecord"
                text: Lang.text("test_touch_start")
                onClicked: view.part.onClickStartRecord()
            }
            Tool {
                objectName: "Button_stopRecord"
                text: Lang.text("test_touch_stop")
                onClicked: view.part.onClickStopRecord()
            }
            Tool {
                objectName: "Button_play"
                text: Lang.text("test_touch_play")
                onClicked: view.part.onClickPlay()
            }
            Tool {
                objectName: "Button_stop"
                text: Lang.text("test_play_stop")
                onClicked: view.part.onClickStop()
            }
            Tool {
                objectName: "Button_backward"
                Layout.columnSpan: 2
                text: Lang.text("test_play_mode")
                onClicked: view.part.onClickBackward()
            }
            Tool {
                objectName: "Button_forward"
                text: Lang.text("test_self_check")
                onClicked: view.part.onClickForward()
            }
            Tool {
                objectName: "Button_save"
                text: Lang.text("test_log")
                onClicked: view.part.onClickSave()
            }
        }
    }

    component Heading: BodyText {
        color: Theme.grey
    }
    component Value: BodyText {
        Layout.fillWidth: true
        horizontalAlignment: Text.AlignRight
        font.bold: true
    }
    component Tool: PlainButton {
        Layout.fillWidth: true
        Layout.preferredWidth: 1
        font.pixelSize: Theme.textBody
    }
}
