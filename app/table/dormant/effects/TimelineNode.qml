import QtQuick
import Velkora.Table

// A point that the timeline's tracks for its `objectName` move, scale, turn and fade. What it holds stands around it.
Item {
    id: node

    required property Timeline timeline
    property point rest             // its place without a track; y upwards, as in the tracks
    readonly property var pose: timeline.pose(objectName, timeline.frame)

    x: pose.x ?? rest.x
    y: -(pose.y ?? rest.y)
    scale: pose.scale ?? 1
    rotation: pose.angle ?? 0
    opacity: (pose.opacity ?? 255) / 255
    transform: Scale {
        xScale: node.pose.scaleX ?? 1
        yScale: node.pose.scaleY ?? 1
    }
}
