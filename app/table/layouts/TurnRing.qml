import QtQuick
import Velkora.Table
import Velkora.Ui

// Round a head, centred on the item's place: the time left to act, or all round for who compares or has won.
Item {
    id: turnRing

    required property TableSeat seat
    required property TurnClock turn
    required property int place
    property int size
    readonly property bool acts: turn.place === place
    readonly property int seconds: acts ? turn.secondsLeft : 0
    property real spent             // of the running second

    objectName: "waitline_progress"
    visible: acts || seat.compares || seat.won

    onSecondsChanged: {
        spent = 0
        if (acts && Theme.factor > 0)
            third.restart()
    }

    // Three steps a second look as smooth as a running animation, and let the phone rest in between.
    Timer {
        id: third

        interval: 333
        onTriggered: {
            turnRing.spent += 1 / 3
            if (turnRing.spent < 0.5)
                restart()
        }
    }
    Ring {              // the track: by itself, so that it is painted only once
        anchors.fill: time
        textureSize: time.textureSize
        color: "#70000000"
    }
    Ring {
        id: time

        x: -width / 2
        y: -width / 2
        width: turnRing.size
        height: turnRing.size
        textureSize: Theme.pixels(width, height)
        remaining: turnRing.acts ? (turnRing.seconds - turnRing.spent) / turnRing.turn.totalTime : 1
        color: turnRing.acts && turnRing.turn.hurry ? Theme.rose
             : turnRing.seat.won || turnRing.acts && turnRing.turn.own ? Theme.gold : Theme.ivory
    }
}
