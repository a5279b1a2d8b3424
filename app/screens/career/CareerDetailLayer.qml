pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Career
import Velkora.Ui

View {
    id: view

    required property CareerDetailPart part
    readonly property var room: part.room
    readonly property var hand: part.hand
    readonly property var quit: hand.quit ?? []
    readonly property var join: hand.join ?? []

    SlidingPage {
        title: view.room.name
        onBack: view.part.onCloseClick()

        SectionTitle {
            id: facts

            objectName: "text_code_value"
            x: Theme.margin
            text: view.room.time + "  ·  " + Lang.text("room_id") + view.room.roomId.slice(0, 20)
        }
        Totals {
            id: totals

            y: facts.height + Theme.tight
            profit: view.room.score
            rate: view.room.rate

            Figure { text: view.room.round; name: Lang.text("round") }
            Figure { text: Coins.text(view.room.bottom); name: Lang.text("bottom") }
        }
        Flickable {
            id: strip

            x: Theme.margin
            y: totals.y + totals.height
            width: parent.width - 2 * x
            height: 120
            contentWidth: changes.width
            interactive: contentWidth > width
            clip: true

            Row {
                id: changes

                height: strip.height
                leftPadding: Theme.space
                rightPadding: Theme.wide
                spacing: Theme.tight

                Label { visible: view.part.lastPage > 0 && view.quit.length + view.join.length === 0; text: Lang.text("nobody_join_in") }
                Label { visible: view.quit.length > 0; text: Lang.text("quit") }
                Repeater { model: view.quit; Head { required property var modelData; y: Theme.gap; size: 68; player: modelData } }
                Label { visible: view.join.length > 0; text: Lang.text("join") }
                Repeater { model: view.join; Head { required property var modelData; y: Theme.gap; size: 68; player: modelData } }
            }
        }
        Column {
            x: Theme.margin
            y: strip.y + strip.height
            width: parent.width - 2 * x
            spacing: Theme.tight

            Repeater {
                model: view.hand.players ?? []

                PanelButton {
                    id: line

                    required property var modelData

                    objectName: modelData.key
                    implicitHeight: 140
                    pressable: false

                    Head {
                        player: line.modelData
                        ring: line.modelData.score > 0 ? Theme.gold : Theme.ivory
                    }
                    CardRow {
                        objectName: "cards"
                        Layout.leftMargin: Theme.wide
                        codes: line.modelData.cards
                        cardWidth: 84
                    }
                    ScoreText {
                        objectName: "text_score"
                        Layout.fillWidth: true
                        score: line.modelData.score
                    }
                }
            }
        }
        RowLayout {
            x: Theme.margin
            y: parent.height - height - Theme.gap
            width: parent.width - 2 * x

            SmallButton {
                objectName: "btn_first"
                implicitWidth: 136
                enabled: view.part.page > 1
                text: Lang.text("first")
                onClicked: view.part.onFirstClick()
            }
            Item { Layout.fillWidth: true }
            Pager {
                page: view.part.page
                count: view.room.round
                lastPage: view.part.lastPage
                onBack: view.part.onLeftClick()
                onForward: view.part.onRightClick()
            }
            Item { Layout.fillWidth: true }
            SmallButton {
                objectName: "btn_last"
                implicitWidth: 136
                enabled: view.part.page < view.part.lastPage
                text: Lang.text("last")
                onClicked: view.part.onLastClick()
            }
        }
    }

    component Label: BodyText {
        height: 100
        rightPadding: Theme.tight
        color: Theme.grey
        font.pixelSize: Theme.textSmall
    }

    // Its name shows for a while after a touch.
    component Head: HeadPicture {
        id: head

        required property var player
        readonly property real room: (parent?.width ?? 0) - x   // for the name

        objectName: "head_" + player.key
        z: tag.visible ? 1 : 0
        address: player.head

        MouseArea {
            anchors.fill: parent
            anchors.margins: -Theme.tight
            onClicked: view.part.onHeadClick(head.player.key)
        }
        Rounded {
            id: tag

            x: Math.max(-head.x, Math.min((head.width - width) / 2, head.room - width))
            y: head.height - 12
            width: name.width + 2 * name.x
            height: 36
            radius: 18
            color: Theme.ivory
            opacity: view.part.named.includes(head.player.key) ? 1 : 0
            visible: opacity > 0

            Behavior on opacity { NumberAnimation { duration: Theme.normal } }

            BodyText {
                id: name

                objectName: "text_name"
                x: 12
                width: Math.min(implicitWidth, 300)
                height: tag.height
                maximumLineCount: 1
                text: head.player.name
                color: Theme.night
                font.pixelSize: Theme.textSmall
            }
        }
    }
}
