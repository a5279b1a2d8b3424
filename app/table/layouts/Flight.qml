import QtQuick
import Velkora.Table
import Velkora.Ui

// The chip of one place, on its way to the pot or from it. It is seen only while it flies.
Chip {
    id: chip

    required property TablePot pot
    required property int place
    property point atSeat
    property point atPot
    property real way               // 0 at the seat, 1 at the pot

    visible: flight.running
    x: atSeat.x + (atPot.x - atSeat.x) * way - width / 2
    y: atSeat.y + (atPot.y - atSeat.y) * way - height / 2
    width: 56
    height: 57

    Connections {
        target: chip.pot

        function onChipFlies(place: int, toPot: bool, amount: real) {
            if (place !== chip.place)
                return
            chip.amount = amount
            flight.from = toPot ? 0 : 1
            flight.to = toPot ? 1 : 0
            flight.restart()
        }
    }
    NumberAnimation { id: flight; target: chip; property: "way"; duration: Theme.slow; easing.type: Easing.OutCubic }
}
