import QtQuick
import Velkora.Table
import Velkora.Ui

// What the player can do now, round his head: the price to stay in the middle in gold, what costs the hand at the far
// left. A thing that isn't allowed isn't there; the others keep their places.
Item {
    id: buttons

    required property TablePart part
    readonly property ActionBar bar: part.actionBar
    readonly property int step: part.guidance.step
    readonly property bool resting: bar.asked !== ActionBar.None

    width: 720
    height: 212

    ActionButton {
        objectName: "fight_giveup_btn"
        visible: buttons.bar.shown
        x: 16
        width: 216
        text: Lang.text("pack")
        danger: true
        waiting: buttons.bar.asked === ActionBar.GiveUp
        enabled: !buttons.resting || waiting
        onClicked: buttons.bar.OnGiveupButtonClick()
    }
    ActionButton {
        objectName: "fight_jiazhu_btn"
        visible: buttons.bar.canRaise
        x: 488
        width: 216
        text: Lang.text("raise")
        price: buttons.bar.raisePrice
        priceOld: buttons.bar.pricesOld
        waiting: buttons.bar.asked === ActionBar.Add
        enabled: !buttons.resting || waiting
        onClicked: buttons.bar.OnAddButtonClick()
    }
    ActionButton {
        objectName: on ? "fight_auto_cancel_btn" : "fight_auto_btn"
        visible: buttons.bar.shown
        x: 16
        y: middle.y
        width: 160
        height: middle.height
        text: Lang.text("auto")
        on: buttons.bar.autoFollow
        waiting: buttons.bar.asked === ActionBar.Auto
        enabled: !buttons.resting || waiting
        onClicked: buttons.bar.OnAutoButtonClick()
    }
    ActionButton {
        objectName: "fight_bipai_btn"
        visible: text !== ""
        x: 544
        y: middle.y
        width: 160
        height: middle.height
        text: buttons.bar.fightWord
        waiting: buttons.bar.asked === ActionBar.Fight
        enabled: !buttons.resting || waiting
        onClicked: buttons.bar.OnFightButtonClick()
    }

    // The next step, or what he waits for
    Item {
        id: middle

        x: 192
        y: 108
        width: 336
        height: 104

        PriceButton {
            id: bet

            objectName: "fight_genzhu_btn"
            visible: text !== ""
            anchors.fill: parent
            text: buttons.bar.betWord
            price: buttons.bar.betPrice
            priceOld: buttons.bar.pricesOld
            waiting: buttons.bar.asked === ActionBar.Bet
            enabled: !buttons.resting || waiting
            onClicked: buttons.bar.OnBetButtonClick()

            FollowGlow {
                objectName: "autoBetAnimation"
                visible: buttons.bar.betGlows
            }
        }
        MainButton {
            objectName: "bringin_btn"
            visible: buttons.step === Guidance.BringIn
            anchors.fill: parent
            text: Lang.text("bringin")
            onClicked: buttons.part.buyIn.OnBringInButtonClick()
        }
        MainButton {
            objectName: "startgame_btn"
            visible: buttons.step === Guidance.Start && buttons.part.seats.seated
            anchors.fill: parent
            text: Lang.text("start_game")
            waiting: buttons.part.commands.startAsked
            onClicked: buttons.part.commands.OnStartGameButtonClick()
        }
        BodyText {
            objectName: "guidance"
            visible: !bet.visible && (buttons.step === Guidance.None || !buttons.part.seats.seated)
            anchors.centerIn: parent
            width: buttons.bar.shown || buttons.step !== Guidance.None ? parent.width : 560
            height: parent.height
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            maximumLineCount: 2
            fontSizeMode: Text.Fit
            minimumPixelSize: Theme.textSmall
            text: buttons.part.guidance.line
            color: buttons.part.seats.seated ? Theme.grey : Theme.ivory
        }
    }
    LinkButton {        // an owner may start a room that he only watches, but his next step is a seat
        objectName: "startgame_link"
        visible: buttons.step === Guidance.Start && !buttons.part.seats.seated
        x: 544
        y: middle.y
        width: 160
        height: middle.height
        text: Lang.text("start_game")
        enabled: !buttons.part.commands.startAsked
        onClicked: buttons.part.commands.OnStartGameButtonClick()
    }
}
