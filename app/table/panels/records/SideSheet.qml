import QtQuick
import Velkora.Table
import Velkora.Ui

// A sheet from the left or right edge. The table beside it stays in the light; a touch there closes the sheet.
Item {
    id: side

    required property SideSheetPart part
    property bool fromRight
    property string title
    property bool arrived
    default property alias content: page.data

    anchors.fill: parent

    Component.onCompleted: arrived = true

    MouseArea {
        objectName: "touch_mask"
        x: side.fromRight ? 0 : sheet.width
        width: parent.width - sheet.width
        height: parent.height
        onClicked: side.part.CloseClick()
    }
    Footprint {
        x: side.fromRight ? side.width - width : 0  // the sheet itself has slid out when it closes
        width: sheet.width
        height: side.height
        visible: !side.part.closing                 // it has left its rest already
    }
    Rectangle {
        id: sheet

        property real hidden: side.arrived && !side.part.closing ? 0 : 1

        x: side.fromRight ? side.width - width * (1 - hidden) : -width * hidden
        width: 560
        height: parent.height
        color: Theme.surface

        Behavior on hidden { NumberAnimation { duration: Theme.normal; easing.type: Easing.OutCubic } }
        Rectangle {
            x: side.fromRight ? -width : parent.width
            width: 32
            height: parent.height
            gradient: Gradient {
                orientation: Gradient.Horizontal
                GradientStop { position: side.fromRight ? 1 : 0; color: "#60000000" }
                GradientStop { position: side.fromRight ? 0 : 1; color: "#00000000" }
            }
        }
        BodyText {
            id: heading

            anchors {
                left: parent.left
                right: close.left
                leftMargin: Theme.margin
            }
            y: Theme.insetTop
            height: 104
            text: side.title
            font.pixelSize: Theme.textLarge
            font.bold: true
        }
        IconButton {
            id: close

            objectName: "close_btn"
            anchors {
                right: parent.right
                rightMargin: Theme.tight
                verticalCenter: heading.verticalCenter
            }
            icon.name: "close"
            onClicked: side.part.CloseClick()
        }
        Item {
            id: page

            anchors {
                fill: parent
                topMargin: heading.y + heading.height
                bottomMargin: Theme.insetBottom + Theme.space
            }
        }
    }
}
