import QtQuick
import Velkora.Table
import Velkora.Ui

// The middle of the table. Without a hand: the room's number, to tell friends. In a hand: the pot, or words on what
// is happening. After it: who has won, and how much.
Item {
    id: middle

    required property TablePart part
    readonly property bool idle: part.hand.idle
    readonly property bool won: part.settlement.headline !== ""
    readonly property bool tells: part.tip.text !== "" && !won
    readonly property bool showsPot: !idle && !won
    property real counted: part.pot.total

    Behavior on counted { NumberAnimation { duration: Theme.slow } }

    Item {
        visible: !middle.tells

        Picture {
            visible: middle.showsPot
            x: -width / 2
            y: -74
            width: 116
            height: width * 106 / 178
            name: "table/pile_large"
        }
        Digits {
            objectName: "headline"
            visible: !middle.showsPot
            x: -width / 2
            width: Math.min(implicitWidth, 400)
            middle: -20
            horizontalAlignment: Text.AlignHCenter
            text: middle.won ? middle.part.settlement.headline : middle.part.guidance.caption
            font.pixelSize: middle.won ? Theme.textLarge : Theme.textBody
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 16
        }
        Digits {
            objectName: "chouma_all_txt"
            visible: !middle.showsPot || middle.part.pot.known
            x: -width / 2
            width: Math.min(implicitWidth, 420)
            middle: 34
            text: middle.idle ? middle.part.room.number
                : Coins.text(middle.won ? middle.part.settlement.amount : Math.round(middle.counted))
            font.pixelSize: 64
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: Theme.textLarge
            color: middle.won ? Theme.gold : Theme.ivory
        }
        BodyText {
            objectName: "base_score_txt"
            visible: middle.idle || (middle.part.pot.singleBet > 0 && !middle.part.hand.settling)
            x: -width / 2
            y: 64
            text: middle.idle
                  ? Lang.text("stake_time", [Coins.text(middle.part.room.bottom), middle.part.room.gameTotalTime])
                  : Lang.text("stake_round", [Coins.text(middle.part.pot.singleBet), middle.part.pot.round])
            font.pixelSize: 24
        }
    }
    BodyText { id: oneLine; visible: false; text: tip.text; font.pixelSize: tip.font.pixelSize; font.bold: true }
    BodyText {
        id: tip

        readonly property int widest: 440
        readonly property int lines: Math.ceil(oneLine.implicitWidth / widest)

        objectName: "gamestate_tips"
        visible: middle.tells
        x: -width / 2
        y: -32
        width: lines > 1 ? Math.min(widest, 1.3 * oneLine.implicitWidth / lines) : widest    // no word alone on a line
        height: 128
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
        lineHeight: 0.9
        text: middle.part.tip.text
        font.pixelSize: 40
        font.bold: true
        fontSizeMode: Text.Fit
        minimumPixelSize: Theme.textSmall
    }
}
