import QtQuick
import Velkora.Ui

// One of the pictures in pictures/effects, around its parent's origin.
Picture {
    property string effect

    anchors.centerIn: parent
    name: "effects/" + effect
    fillMode: Image.Stretch
}
