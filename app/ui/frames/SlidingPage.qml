import QtQuick
import Velkora.Shell

// A whole page that slides in from the right, with its title and the way back. What stands inside gets the room under
// the title, from edge to edge.
Item {
    id: page

    property alias title: bar.title
    property alias backEnabled: bar.backEnabled
    property alias tools: bar.end   // up to two buttons at the end of the title bar
    default property alias content: room.data

    signal back

    anchors.fill: parent

    MouseArea { anchors.fill: parent }      // the screen behind takes no touches while the page is on its way
    Item {
        id: sheet

        property real away              // the share of its width that is still outside

        x: away * width
        width: parent.width
        height: parent.height

        NumberAnimation on away { from: 1; to: 0; duration: Theme.normal; easing.type: Easing.OutCubic }

        Ground { night: true }
        TitleBar {
            id: bar

            onBack: page.back()
        }
        Item {
            id: room

            anchors {
                fill: parent
                topMargin: bar.height
                bottomMargin: Theme.insetBottom
            }
        }
    }
    Footprint { anchors.fill: parent }
}
