import QtQuick
import QtQuick.Layouts
import Velkora.Shell

// A dialog over the screen that it belongs to. What stands inside is laid out from top to bottom.
Item {
    id: dialog

    property string title
    property bool closable: title
    property bool low               // near the lower edge, and the screen stays in the light
    property int lift: Theme.wide   // of a low one, from that edge
    default property alias content: column.data

    signal closed
    signal pressedBeside

    anchors.fill: parent

    Rectangle {
        anchors.fill: parent
        color: dialog.low ? "transparent" : Theme.shade

        MouseArea {
            anchors.fill: parent
            onClicked: mouse => {
                if (!panel.contains(mapToItem(panel, mouse.x, mouse.y)))
                    dialog.pressedBeside()
            }
        }
        NumberAnimation on opacity { from: 0; to: 1; duration: Theme.quick }
    }
    Panel {
        id: panel

        anchors.horizontalCenter: parent.horizontalCenter
        y: dialog.low ? parent.height - height - dialog.lift - Theme.insetBottom : (parent.height - height) / 2
        width: Math.min(parent.width - 2 * Theme.margin, 656)
        height: Math.min(column.implicitHeight + column.anchors.topMargin + Theme.margin, parent.height - 2 * Theme.wide)
        raised: true

        PopUp on scale { }

        Footprint { anchors.fill: parent }
        Rectangle {
            anchors.horizontalCenter: parent.horizontalCenter
            y: -height / 2 + 1
            width: 18
            height: 18
            rotation: 45
            antialiasing: true
            color: Theme.gold
        }
        FittedText {
            anchors {
                left: parent.left
                right: parent.right
                leftMargin: 104
                rightMargin: 104
                verticalCenter: close.verticalCenter
            }
            horizontalAlignment: Text.AlignHCenter
            text: dialog.title
            font.pixelSize: Theme.textLarge
            font.bold: true
        }
        IconButton {
            id: close

            objectName: "close_btn"
            anchors {
                right: parent.right
                top: parent.top
                margins: Theme.tight
            }
            visible: dialog.closable
            icon.name: "close"
            onClicked: dialog.closed()
        }
        ColumnLayout {
            id: column

            anchors {
                fill: parent
                margins: Theme.margin
                topMargin: dialog.title ? 112 : Theme.wide
            }
            spacing: Theme.space
        }
    }
}
