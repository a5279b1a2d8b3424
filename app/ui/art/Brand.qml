import QtQuick

// Emblem and name over the line on the cloth, for the screens before the lobby.
Item {
    anchors.fill: parent

    Picture {
        y: parent.height * 0.07
        width: parent.width
        height: width * 760 / 720
        name: "line"
        asynchronous: true      // so faint that the first frame needn't wait for it
    }
    Column {
        anchors.horizontalCenter: parent.horizontalCenter
        y: parent.height * 0.17
        spacing: Theme.wide

        Picture {
            anchors.horizontalCenter: parent.horizontalCenter
            width: 256
            height: 256
            name: "emblem"
        }
        Picture {
            width: 480
            height: 68
            name: "wordmark"
        }
    }
}
