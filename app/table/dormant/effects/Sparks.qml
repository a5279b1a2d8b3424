pragma ComponentBehavior: Bound
import QtQuick
import Velkora.Ui

// Sparks that fly apart from a point, each fading as it goes. They follow the timeline's frames and need no clock.
Item {
    id: sparks

    required property int age       // frames since the first spark
    property int count: 14
    property real interval: 0       // frames from one spark to the next
    property int life: 24
    property real reach: 80

    Repeater {
        model: sparks.count

        Picture {
            required property int index
            readonly property real way: (sparks.age - index * sparks.interval) / sparks.life
            readonly property real distance: sparks.reach * (1 - index % 4 / 7) * way * (2 - way)
            readonly property real direction: index * 2.4 // no two alike

            visible: way >= 0 && way < 1
            x: distance * Math.cos(direction) - width / 2
            y: distance * Math.sin(direction) - height / 2
            width: 44 - index % 3 * 10
            height: width
            opacity: 1 - way * way
            name: "effects/spark"
        }
    }
}
