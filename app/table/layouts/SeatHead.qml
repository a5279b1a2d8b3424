import QtQuick
import QtQuick.Templates as T
import Velkora.Table
import Velkora.Ui

// Who sits at a place, or the free seat, centred on the item's place.
Item {
    id: head

    required property TablePart part
    required property int place
    property int size: 104
    property alias ringSize: ring.size
    property int dealerSide: -1
    readonly property TableSeat seat: part.seats.atPlace(place)
    readonly property bool kept: seat.own && !ring.acts && part.buyIn.counting       // not inside the turn's ring

    TurnRing {
        id: ring

        seat: head.seat
        turn: head.part.turn
        place: head.place
        size: head.size + 24
    }
    T.AbstractButton {
        id: button

        objectName: (head.seat.taken ? "btn_head_info" : "btn_sit_down") + head.place
        anchors.centerIn: parent
        width: head.size + Theme.tight
        height: width
        enabled: head.seat.taken || !head.part.seats.seated
        scale: down ? 0.94 : 1
        onClicked: {
            if (head.seat.taken)
                head.part.panels.OnHeadImageClick(head.place)
            else
                head.part.seating.OnClickSitDown(head.place)
        }

        HeadPicture {
            objectName: "head_img" + head.place
            visible: head.seat.taken
            anchors.centerIn: parent
            size: head.size
            address: head.seat.headImgUrl
            grey: head.seat.grey
            opacity: head.seat.out || head.kept ? 0.35 : 1
        }
        Picture {
            visible: !head.seat.taken
            anchors.centerIn: parent
            width: head.size
            height: head.size
            opacity: button.enabled ? 1 : 0.4       // who has a seat can't take another
            name: "table/seat"
        }
    }
    Tag {
        id: state

        objectName: "player_state_img"
        text: head.seat.lost ? Lang.text("lost_text") : head.seat.packed ? Lang.text("giveup_text") : ""
        color: head.seat.lost ? Theme.rose : Theme.ivory
    }
    Tag {
        objectName: "left_time_text"
        y: state.visible ? -46 : 0      // above that word
        text: head.kept ? head.part.buyIn.secondsLeft : ""
        size: Theme.textLarge
    }
    Picture {
        objectName: "dealer"
        visible: head.seat.dealer
        x: head.dealerSide * head.size * 0.42 - width / 2
        y: head.size * 0.38 - height / 2
        width: 40
        height: 40
        name: "table/dealer"
    }
}
