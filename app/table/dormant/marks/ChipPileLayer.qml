pragma ComponentBehavior: Bound

import QtQuick
import Velkora.Table
import Velkora.Ui

// The chips of the pot. One that is collected moves to its winner's head and fades on the way.
View {
    id: view

    required property ChipPilePart part
    readonly property TableScene table: parent as TableScene    // null again when the table goes before its chips
    readonly property point potAt: table ? table.potAt : Qt.point(0, 0)

    function headAt(place: int): point { return table ? table.headAt(place) : Qt.point(0, 0) }

    Repeater {
        model: view.table ? view.part.pile : null

        JettonChip {
            id: chip

            required property int index
            required property point spot
            required property int goesTo        // a place; 0 while it lies
            required property bool gone
            readonly property real half: view.part.pile.areaSize / 2
            readonly property point lies: Qt.point(view.potAt.x + spot.x - half, view.potAt.y - spot.y + half)
            readonly property point target: goesTo ? view.headAt(goesTo) : lies
            property real way: goesTo ? 1 : 0

            objectName: "jetton" + (index + 1)
            visible: !gone
            x: lies.x + (target.x - lies.x) * way - width / 2
            y: lies.y + (target.y - lies.y) * way - height / 2
            opacity: goesTo ? 0 : 1

            Behavior on way { NumberAnimation { duration: 500 * Theme.factor } }
            Behavior on opacity { NumberAnimation { duration: Theme.slow } }
        }
    }
}
