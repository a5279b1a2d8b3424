import QtQuick

// A drawn picture, sharp at the size it is shown in. It has no size of its own.
Item {
    id: picture

    property string name            // of an SVG in the folder of the pictures
    property url source: name ? Theme.picture(name + ".svg") : ""
    property bool grey
    property alias fillMode: image.fillMode
    property alias asynchronous: image.asynchronous

    Image {
        id: image

        anchors.fill: parent
        source: picture.width > 0 && picture.height > 0 && String(picture.source)
                ? (picture.grey ? "image://grey/" : "") + picture.source : ""
        sourceSize: Theme.pixels(picture.width, picture.height)
        fillMode: Image.PreserveAspectFit
        antialiasing: picture.antialiasing
    }
}
