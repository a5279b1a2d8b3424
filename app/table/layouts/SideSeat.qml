import QtQuick
import Velkora.Table
import Velkora.Ui

// One of the places 2 to 5. The item's own place is the middle of the head; the cards lie towards the table's middle.
Item {
    id: side

    required property TablePart part
    required property int place
    property point deck             // where the cards come from, seen from here
    readonly property TableSeat seat: part.seats.atPlace(place)
    readonly property int inwards: place <= 3 ? -1 : 1
    readonly property bool settled: seat.won || seat.result !== 0

    objectName: "place" + place

    Hand {
        id: hand

        seat: side.seat
        x: side.inwards * (faceUp ? 158 : 144)
        y: -8
        deck: Qt.point(side.deck.x - x, side.deck.y - y)
        cardWidth: faceUp ? 88 : 72
        step: faceUp ? 47 : 26
    }
    SeatHead {
        part: side.part
        place: side.place
        dealerSide: side.inwards
    }
    FittedText {
        objectName: "name"
        x: -width / 2
        y: 58
        width: 128
        horizontalAlignment: Text.AlignHCenter
        text: side.seat.taken ? side.seat.name : side.part.seats.seated ? "" : Lang.text("sit_here")
        maximumLineCount: 1
        fontSizeMode: side.seat.taken ? Text.FixedSize : Text.HorizontalFit // names are cut
        font.pixelSize: Theme.textSmall
        opacity: side.seat.out ? 0.7 : 1
    }
    Stake {
        objectName: "pay_coin_num"
        visible: amount > 0 && !hand.faceUp
        x: side.inwards * 144
        y: 70
        amount: side.seat.stake
        opacity: side.seat.out ? 0.7 : 1
    }

    // Under the name, one at a time
    BodyText {
        objectName: "chips"
        visible: side.seat.taken && !side.seat.waitsForChips && !side.settled
        x: -width / 2
        y: 88
        text: Coins.brief(side.seat.chips)
        font.pixelSize: Theme.textSmall
        font.bold: true
        color: Theme.grey
    }
    Tag {
        objectName: "waiting"
        x: side.inwards * Math.max(0, span / 2 - 76)
        y: 108
        text: side.seat.waitsForChips && !side.settled ? Lang.text("bring_in_ing") : ""
    }
    Result {
        objectName: "win_coin_num"
        y: 110
        amount: side.seat.result
    }
    Picture {           // the pot has come here
        visible: side.seat.won && side.seat.result === 0
        x: -width / 2
        y: 92
        width: 96
        height: width * 66 / 116
        name: "table/pile_small"
    }
}
