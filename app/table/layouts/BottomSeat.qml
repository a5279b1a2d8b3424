import QtQuick
import Velkora.Table
import Velkora.Ui

// Place 1, in the near edge of the table: the player's own, or somebody else's while he watches.
// The item's own place is the middle of the head.
Item {
    id: bottom

    required property TablePart part
    property point deck             // where the cards come from, seen from here
    property real cardWidth: 164
    readonly property TableSeat seat: part.seats.atPlace(1)
    readonly property bool lit: part.turn.own || seat.own && seat.won
    readonly property real cardsTop: hand.y - cardWidth * 0.66

    objectName: "place1"

    Picture {
        visible: bottom.lit
        x: -360
        y: -474
        width: 720
        height: 720
        name: "table/glow"
    }
    Digits {
        objectName: "myturn"
        visible: bottom.part.turn.own
        x: -width / 2
        middle: bottom.cardsTop - 92
        text: Lang.text("your_turn")
        font.pixelSize: Theme.textTitle
        color: Theme.gold
    }
    Picture {           // the pot has come here
        visible: bottom.seat.won && bottom.seat.result === 0
        x: -width / 2
        y: bottom.cardsTop - 116
        width: 176
        height: width * 106 / 178
        name: "table/pile_large"
    }
    Hand {
        id: hand

        seat: bottom.seat
        y: -58 - cardWidth * 0.66
        deck: Qt.point(bottom.deck.x - x, bottom.deck.y - y)
        cardWidth: bottom.cardWidth
        step: cardWidth * 0.56
        fan: 9
        tagSize: 24
    }
    Stake {
        objectName: "pay_coin_num"
        visible: amount > 0 && bottom.part.cards.sendCardEnd        // the deck lies here
        y: bottom.cardsTop - 34
        amount: bottom.seat.stake
        size: Theme.textLarge
    }
    Result {
        objectName: "win_coin_num"
        y: bottom.cardsTop - 36
        amount: bottom.seat.result
        size: Theme.textLarge
    }
    PlainButton {
        objectName: "btn_see_card"
        visible: bottom.part.actionBar.canSee
        x: -width / 2
        y: hand.y - 44
        width: Math.max(232, implicitContentWidth + leftPadding + rightPadding)
        icon.name: "watch"
        text: Lang.text("see_card")
        waiting: bottom.part.actionBar.asked === ActionBar.See
        enabled: bottom.part.actionBar.asked === ActionBar.None || waiting
        onClicked: bottom.part.actionBar.OnSeeCardClick()

        Rounded {       // a button at rest lets its ground through, and this one lies on cards
            visible: !parent.enabled
            z: -2
            anchors.fill: parent
            anchors.bottomMargin: 6
            radius: Theme.radius
            color: Theme.night
        }
    }
    Dock { visible: !bottom.lit; name: "table/dock" }
    Dock { visible: bottom.lit; name: "table/dock_turn" }
    SeatHead {
        part: bottom.part
        place: 1
        size: 124
        ringSize: 160
    }
    Tag {
        objectName: "hurry"
        y: -78
        text: bottom.part.turn.hurry ? bottom.part.turn.secondsLeft : ""
        size: Theme.textBody
        ground: Theme.rose
        color: Theme.night
    }

    // Beside the head of somebody else
    BodyText {
        objectName: "name"
        visible: !bottom.seat.own
        x: -96 - width
        y: -20
        width: 248
        horizontalAlignment: Text.AlignRight
        text: bottom.seat.name
        maximumLineCount: 1
    }
    BodyText {
        objectName: "chips"
        visible: bottom.seat.taken && !bottom.seat.own
        x: 96
        y: -20
        width: 248
        text: bottom.seat.waitsForChips ? Lang.text("bring_in_ing") : Coins.brief(bottom.seat.chips)
        font.bold: true
        color: Theme.grey
    }

    component Dock: Picture {
        x: -360
        y: -140
        width: 720
        height: 520
    }
}
