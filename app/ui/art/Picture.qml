import QtQuick

// A drawn picture, sharp at the size it is shown in. In a layout, give it Layout.preferredWidth and preferredHeight.
Image {
    property string name            // of an SVG in the folder of the pictures

    source: name ? Theme.picture(name + ".svg") : ""
    sourceSize: Theme.pixels(width, height)
    fillMode: Image.PreserveAspectFit
}
