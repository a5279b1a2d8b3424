pragma ComponentBehavior: Bound

import QtQuick
import Velkora.Table
import Velkora.Ui

// The three cards of a seat, centred on the item's place. With fan they lie as in a player's hand.
// A card that is added flies in from the deck, one that is taken away goes back there.
Item {
    id: hand

    required property TableSeat seat
    property point deck             // where it lies, seen from here
    property real cardWidth: 72
    property real step: cardWidth * 0.36
    property real fan               // degrees from card to card
    property alias tagSize: tag.size
    readonly property var cards: seat.cards
    property int turning            // how many of them turn over now
    property bool faceUp            // seat.open, but changes while they stand on their edges

    Repeater {
        model: 3

        Item {
            id: place

            required property int index
            readonly property int off: index - 1
            property real away: index < hand.cards.length ? 0 : 1       // 1 is on the deck

            x: off * hand.step * (1 - away) + hand.deck.x * away
            y: Math.abs(off) * hand.fan * 1.3 * (1 - away) + hand.deck.y * away
            rotation: off * hand.fan * (1 - away) - 180 * away
            scale: 1 - 0.4 * away
            opacity: Math.min(1, 4 * (1 - away))
            visible: away < 1

            Behavior on away { NumberAnimation { duration: Theme.slow; easing.type: Easing.OutCubic } }

            Rectangle {         // the card's shadow on what lies under it
                visible: place.away === 0 && !card.turning
                x: card.x - 2
                y: card.y + 3
                width: card.width
                height: card.height
                radius: card.width * 0.09
                color: "#50000000"
                antialiasing: true
            }
            PlayingCard {
                id: card

                x: -width / 2
                y: -height / 2
                width: hand.cardWidth
                code: hand.cards[place.index] ?? 0
                onTurningChanged: hand.turning += turning ? 1 : -1
                onShownChanged: hand.faceUp = hand.seat.open
            }
        }
    }
    Tag {
        id: tag

        readonly property bool named: hand.seat.cardType >= 1 && hand.seat.cardType <= 7

        objectName: "cards_tag"
        y: hand.cardWidth * (hand.fan ? 0.275 : 0.5) - (tall ? 3 : 0)
        light: !hand.seat.open
        text: hand.turning > 0 ? "" : hand.seat.open ? (named ? Lang.text("cardTypes." + hand.seat.cardType) : "")
            : hand.seat.seen && !hand.seat.own && hand.cards.length > 0 ? Lang.text("seen") : ""
        color: light ? Theme.night : hand.seat.won ? Theme.gold : Theme.ivory
    }
}
