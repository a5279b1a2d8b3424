import QtQuick
import QtQuick.Layouts
import Velkora.Tools
import Velkora.Ui

View {
    id: view

    required property ServerQueryPart part

    DialogFrame {
        title: Lang.text("test_server_title")
        onClosed: view.part.onCloseClick()
        onPressedBeside: view.part.onPressedBeside()

        BodyText { text: Lang.text("test_record_time"); color: Theme.grey }
        RowLayout {
            Dial {
                objectName: "year"
                text: view.part.year + Lang.text("test_year")
                onStepped: step => view.part.onYearStep(step)
            }
            Dial {
                objectName: "month"
                text: view.part.month + Lang.text("test_month")
                onStepped: step => view.part.onMonthStep(step)
            }
            Dial {
                objectName: "day"
                text: view.part.day + Lang.text("test_day")
                onStepped: step => view.part.onDayStep(step)
            }
        }
        RowLayout {
            spacing: Theme.gap

            BodyText { text: Lang.text("test_player_id"); color: Theme.grey }
            TextEntry {
                objectName: "uid_entry"
                Layout.fillWidth: true
                implicitWidth: 180
                placeholderText: "uid"
                maximumLength: 8
                inputMethodHints: Qt.ImhDigitsOnly
                text: view.part.uid
                onTextEdited: view.part.uid = text
            }
            TouchText { objectName: "my_uid_btn"; text: Lang.text("test_my_id"); onClicked: view.part.onMyUidClick() }
        }
        RowLayout {
            spacing: Theme.gap

            TouchText {
                objectName: "auto_btn"
                Layout.fillWidth: true
                text: Lang.text("test_auto_from")
                onClicked: view.part.onAutoTestClick()
            }
            TouchText {
                objectName: "clear_btn"
                Layout.fillWidth: true
                text: Lang.text("test_clear_downloads")
                onClicked: view.part.onClearClick()
            }
        }
        MainButton {
            objectName: "query_btn"
            Layout.fillWidth: true
            text: Lang.text("test_query")
            onClicked: view.part.onQueryClick()
        }
    }

    component Dial: ColumnLayout {
        id: dial

        property alias text: value.text
        signal stepped(int step)

        Layout.preferredWidth: 1
        spacing: 0

        IconButton {
            objectName: "btn_add"
            Layout.alignment: Qt.AlignHCenter
            icon.name: "plus"
            framed: true
            onClicked: dial.stepped(1)
        }
        FittedText {
            id: value

            Layout.fillWidth: true
            horizontalAlignment: Text.AlignHCenter
            font.bold: true
        }
        IconButton {
            objectName: "btn_sub"
            Layout.alignment: Qt.AlignHCenter
            icon.name: "minus"
            framed: true
            onClicked: dial.stepped(-1)
        }
    }
}
