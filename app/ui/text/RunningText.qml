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

    function setOut() {
        run.stop()
        way = 0.4                   // where the words stand if motion is switched off
        run.duration = marquee.duration
        run.running = marquee.running && Theme.factor > 0
    }

    clip: true

    Component.onCompleted: setOut()

    Connections {
        function onChanged() { lane.setOut() }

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
