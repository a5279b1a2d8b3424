pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Launch
import Velkora.Ui

// The developer's choice of servers, over the whole launch screen.
Item {
    id: panel

    required property ServerPicker picker

    objectName: "selectip_panel"

    Ground { night: true }
    ColumnLayout {
        anchors {
            fill: parent
            margins: Theme.margin
            topMargin: Theme.margin + Theme.insetTop
            bottomMargin: Theme.margin + Theme.insetBottom
        }
        spacing: Theme.space

        Choices {
            objectName: "tabs"
            Layout.fillWidth: true
            options: [Lang.text("test_servers_local"), Lang.text("test_servers_custom")]
            index: panel.picker.customTab ? 1 : 0
            onChosen: tab => tab === 1 ? panel.picker.onCustomBtn() : panel.picker.onLocalBtn()
        }
        ScrollList {
            objectName: panel.picker.customTab ? "custom_listview" : "localip_listview"
            Layout.fillWidth: true
            Layout.fillHeight: true
            spacing: 10
            model: panel.picker.rows

            delegate: ServerRow {
                required property int index
                required property var modelData

                objectName: "ip_item_" + (index + 1)
                width: ListView.view.width
                list: modelData
                checked: index === panel.picker.chosenRow
                deletable: panel.picker.customTab
                onClicked: panel.picker.onRowClick(index)
                onDeleted: panel.picker.onDeleteClick(index)
            }
        }
        Rectangle {
            Layout.fillWidth: true
            implicitHeight: 2
            color: Theme.line
        }
        ServerRow {
            objectName: "selected_ip_item"
            Layout.fillWidth: true
            enabled: false
            checked: true
            list: panel.picker.chosen
        }
        RowLayout {
            spacing: Theme.space

            PlainButton {
                objectName: "addip_btn"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                visible: panel.picker.customTab
                text: Lang.text("test_server_add")
                onClicked: panel.picker.onAddIPBtn()
            }
            MainButton {
                objectName: panel.picker.customTab ? "start_btn" : "start_btn_center"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                text: Lang.text("test_start_game")
                onClicked: panel.picker.onStartGame()
            }
        }
    }
    DialogFrame {
        objectName: "input_panel"
        visible: panel.picker.adding
        onVisibleChanged: address.focus = visible

        BodyText {
            Layout.fillWidth: true
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            text: Lang.text("test_server_hint")
            font.pixelSize: Theme.textLarge
        }
        TextEntry {
            id: address

            objectName: "ip_tf"
            Layout.fillWidth: true
            text: panel.picker.input
            placeholderText: panel.picker.example
            inputMethodHints: Qt.ImhUrlCharactersOnly | Qt.ImhNoAutoUppercase
            onFocusChanged: if (focus) forceActiveFocus()
            onTextEdited: panel.picker.input = text
            onAccepted: panel.picker.onInputConfirm()
        }
        Repeater {
            model: [Lang.text("test_kind_test"), Lang.text("test_kind_pre"), Lang.text("test_kind_live")]

            PickRow {
                required property int index
                required property string modelData

                objectName: "env_btn" + (index + 1)
                text: modelData
                checked: panel.picker.envButton === index + 1
                onClicked: panel.picker.onSelectEnv(index + 1)
            }
        }
        RowLayout {
            spacing: Theme.space

            MainButton {
                objectName: "confirm_btn"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                text: Lang.text("ok")
                onClicked: panel.picker.onInputConfirm()
            }
            PlainButton {
                objectName: "cancel_btn"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                text: Lang.text("location_cancel")
                onClicked: panel.picker.onInputCancel()
            }
        }
    }
}
