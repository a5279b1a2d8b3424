import QtQuick
import Velkora.Ui

// A picture from the web that fills the item. One of our own stands in until it has arrived, and stays if it fails.
Item {
    id: picture

    property alias address: loaded.address
    property alias radius: loaded.radius
    property alias grey: loaded.grey
    property url fallback           // from Theme.picture()
    readonly property alias ready: loaded.ready
    readonly property alias aspect: loaded.aspect   // an item of this shape shows the picture whole

    Picture {
        anchors.fill: parent
        visible: !loaded.ready
        source: picture.fallback
        grey: loaded.grey
    }
    LoadedPicture {
        id: loaded

        anchors.fill: parent
        visible: ready
        textureSize: Theme.pixels(width, height)
    }
}
