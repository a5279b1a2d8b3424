import QtQuick

// One of the pictures in pictures/icons, in any colour.
Item {
    id: icon

    property string name
    property color color: Theme.ivory
    property int size: 44
    property bool grey

    implicitWidth: size
    implicitHeight: size

    Image {
        anchors.fill: parent
        sourceSize: Theme.pixels(icon.size, icon.size)
        source: icon.name ? (icon.grey ? "image://grey/" : "") + "image://icon/" + icon.name + "/" + String(icon.color).slice(-6)
                          : ""
    }
}
