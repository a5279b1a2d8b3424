import QtQuick

// A player's head, round, in a ring: the neutral face at once, his own as soon as it has arrived.
Rounded {
    id: head

    property alias address: face.address
    property alias grey: face.grey
    readonly property alias ready: face.ready
    property int size: 88
    property color ring: Theme.ivory

    implicitWidth: size
    implicitHeight: size
    radius: size / 2
    color: Theme.well
    border.width: Math.max(3, size / 32)
    border.color: ring

    WebPicture {
        id: face

        anchors.centerIn: parent
        width: head.size - 2 * Math.max(6, head.size / 32 + 3)
        height: width
        radius: width / 2
        fallback: "image://round/heads/head_0"
    }
}
