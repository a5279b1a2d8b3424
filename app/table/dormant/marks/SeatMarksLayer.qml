pragma ComponentBehavior: Bound

import QtQuick
import Velkora.Table
import Velkora.Ui

// The countdown over the deck, and the texts that float up from the heads. They take no touches.
View {
    id: view

    required property SeatMarksPart part
    readonly property TableScene table: parent as TableScene    // null again when the table goes before its texts

    function headAt(place: int): point { return table ? table.headAt(place) : Qt.point(0, 0) }

    Tag {
        objectName: "bearing_time"
        x: view.table ? view.table.deck.x : 0
        y: view.table ? view.table.deck.y : 0
        text: view.part.countdown
        size: Theme.textTitle
    }
    Repeater {
        model: view.table ? view.part.floatingTexts : null

        Digits {
            id: label

            required property int place
            required property string words
            required property bool silver
            required property bool fading
            property real risen
            property real lifted: fading ? 30 : 0

            objectName: "add_score" + place
            x: Math.max(Theme.tight, Math.min(view.headAt(place).x - width / 2, view.width - width - Theme.tight))
            middle: view.headAt(place).y - risen - lifted
            opacity: fading ? 0 : 1
            text: words
            font.pixelSize: Theme.textTitle
            color: silver ? Theme.grey : Theme.gold
            style: Text.Outline
            styleColor: Theme.night

            NumberAnimation on risen { to: 160; duration: 400 * Theme.factor; easing.type: Easing.OutCubic }
            Behavior on lifted { NumberAnimation { duration: 500 * Theme.factor; easing.type: Easing.InQuart } }
            Behavior on opacity { NumberAnimation { duration: 500 * Theme.factor } }
        }
    }
}
