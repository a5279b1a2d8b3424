pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Velkora.Ui

// One server list: its environment, and its addresses in two columns.
T.AbstractButton {
    id: row

    required property var list
    property bool deletable

    signal deleted

    implicitHeight: Math.max(Theme.touch, implicitContentHeight) + topPadding + bottomPadding
    padding: Theme.gap
    leftPadding: Theme.space

    background: Rounded {
        radius: Theme.radius
        color: row.down ? Theme.well : row.checked ? Theme.raised : Theme.surface
        border.width: 2
        border.color: row.checked ? Theme.ivory : Theme.line
    }
    contentItem: RowLayout {
        GridLayout {
            Layout.fillWidth: true
            columns: 2
            rowSpacing: 0

            BodyText {
                objectName: "env_name"
                Layout.columnSpan: 2
                Layout.fillWidth: true
                text: row.list.envName
                font.bold: row.checked
            }
            Repeater {
                model: row.list.addresses

                BodyText {
                    required property int index
                    required property string modelData

                    objectName: "ip_text_" + (index + 1)
                    Layout.columnSpan: row.list.addresses.length === 1 ? 2 : 1
                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    text: modelData
                    color: Theme.grey
                    font.pixelSize: Theme.textSmall
                    elide: Text.ElideMiddle
                }
            }
        }
        LinkButton {
            objectName: "delete_btn"
            visible: row.deletable
            text: Lang.text("test_server_delete")
            onClicked: row.deleted()
        }
    }
}
