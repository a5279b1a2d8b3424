pragma ComponentBehavior: Bound

import QtQuick
import Velkora.Table
import Velkora.Ui

// The card table. Both edges stay where they are; on tall phones the cloth between them grows.
View {
    id: table

    required property TablePart part

    readonly property real upper: Theme.insetTop                // between the phone's own strips
    readonly property real lower: height - Theme.insetBottom
    readonly property real spare: lower - upper - 1280
    readonly property point deck: Qt.point(360, lower - 572)
    readonly property point potAt: Qt.point(middle.x, middle.y - 40)

    function headAt(place: int): point {
        if (place === 1)
            return Qt.point(360, lower - 286)
        const near = place === 2 || place === 5
        return Qt.point(place <= 3 ? 640 : 80, upper + (near ? 486 + spare * 0.6 : 198 + spare * 0.15))
    }
    // For the places 1 to 5: where an emoji shows, and where the tail of a bubble points.
    function getPosTable(): var { return [headAt(1), headAt(2), headAt(3), headAt(4), headAt(5)] }
    function getTextPosTable(): var {
        const offsets = [Qt.point(56, -66), Qt.point(-54, -16), Qt.point(-54, -16), Qt.point(54, -16), Qt.point(54, -16)]
        return getPosTable().map((head, index) => Qt.point(head.x + offsets[index].x, head.y + offsets[index].y))
    }

    Image {
        y: middle.y - 590
        source: Theme.picture("table/felt.jpg")
    }
    RoomBar {
        part: table.part
        y: table.upper + 4
    }
    Placeholder {
        objectName: "wifi_net_node"
        y: table.upper + 86
        width: 720 - Theme.space
        height: 44
    }
    Placeholder {
        objectName: "broadcast_node"
        y: table.upper + 86
        width: 720
        height: 44
    }
    Middle {
        id: middle

        part: table.part
        x: 360
        y: table.upper + 328 + table.spare * 0.36
    }
    Picture {
        objectName: "card_create_node"
        visible: opacity > 0
        opacity: table.part.hand.idle || !table.part.cards.sendCardEnd ? 1 : 0
        x: table.deck.x - width / 2
        y: table.deck.y - height / 2
        width: 130
        height: width * 137 / 102
        rotation: -8
        antialiasing: true
        name: "table/deck"

        Behavior on opacity { NumberAnimation { duration: Theme.quick } }
    }
    BottomSeat {
        part: table.part
        x: table.headAt(1).x
        y: table.headAt(1).y
        deck: Qt.point(table.deck.x - x, table.deck.y - y)
        cardWidth: 164 + Math.min(table.spare, 320) * 0.09
    }
    Repeater {
        model: 4

        SideSeat {
            required property int index

            part: table.part
            place: index + 2
            x: table.headAt(place).x
            y: table.headAt(place).y
            deck: Qt.point(table.deck.x - x, table.deck.y - y)
        }
    }
    ActionButtons {
        part: table.part
        y: table.lower - 312
    }

    // The lower edge
    IconButton {
        objectName: "record_btn"
        x: Theme.tight
        y: table.lower - 92
        icon.name: "standings"
        onClicked: table.part.panels.OnRoomRecordButtonClick()
    }
    Stake {
        id: ownChips

        objectName: "left_coin_num"
        visible: table.part.seats.seated
        x: 360
        y: table.lower - 48
        amount: table.part.seats.playerLeftCoin
        size: Theme.textLarge
        bare: true
    }
    IconButton {
        objectName: "top_up_btn"
        visible: table.part.buyIn.possible
        x: ownChips.x + ownChips.span / 2 - Theme.gap
        y: table.lower - 92
        icon.name: "plus"
        icon.color: Theme.grey
        onClicked: table.part.buyIn.OnBringInButtonClick()
    }
    IconButton {
        objectName: "btn_store"
        x: table.width - width - Theme.tight
        y: table.lower - 92
        icon.name: "shop"
        onClicked: table.part.buyIn.OnStoreButtonClick()
    }

    Repeater {
        model: 5

        Flight {
            required property int index

            pot: table.part.pot
            place: index + 1
            atSeat: table.headAt(place)
            atPot: table.potAt
        }
    }
}
