import QtQuick
import Velkora.Ui

// The window through which a Marquee's notice runs from right to left, at a steady speed.
Item {
    id: lane

    required property Marquee marquee
    property int overrun            // how far the words go on after they have left
    property alias color: words.color
    property alias font: words.font
    property real way               // how much of it is done

    clip: true

    Connections {
        function onChanged() {
            run.stop()
            lane.way = 0.4          // where the words stand if motion is switched off
            run.duration = lane.marquee.duration
            run.running = lane.marquee.running && Theme.factor > 0
        }

        target: lane.marquee
    }
    NumberAnimation {
        id: run

        target: lane
        property: "way"
        from: 0
        to: 1
    }
    BodyText {
        id: words

        objectName: "msg_text"
        x: lane.width - lane.way * (lane.width + implicitWidth + lane.overrun)
        height: lane.height
        text: lane.marquee.text.replace(/\s+/g, " ")
    }
}
