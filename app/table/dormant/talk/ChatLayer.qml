pragma ComponentBehavior: Bound

import QtQuick
import Velkora.Table
import Velkora.Ui

// What is said, at the speakers' places, and the buttons in the table's lower edge. Only those take touches.
View {
    id: view

    required property ChatPart part
    readonly property TableScene scene: parent as TableScene
    readonly property var pos_table: scene ? scene.getPosTable() : []
    readonly property var pos_text_table: scene ? scene.getTextPosTable() : []
    readonly property real edge: height - Theme.insetBottom - 92

    function pointOf(table: var, place: int): point { return table[place - 1] ?? Qt.point(0, 0) }

    Repeater {
        model: view.part.faces

        Emoji {
            id: face

            required property int place
            required property int content

            objectName: "face_p" + place
            x: view.pointOf(view.pos_table, place).x - width / 2
            y: view.pointOf(view.pos_table, place).y - height / 2
            number: content
            transform: Translate { Hop on y { } }

            FadeOut on opacity { end: view.part.faces.lifeTime }
        }
    }
    Repeater {
        model: view.part.speakers

        Rounded {
            id: speaker

            required property int place

            objectName: "speaking_p" + place
            x: view.pointOf(view.pos_table, place).x - (view.part.isOnRight(place) ? width + 8 : -8)
            y: view.pointOf(view.pos_table, place).y - height
            width: 64
            height: 64
            radius: 32
            color: Theme.card
            transform: Translate { Hop on y { } }

            FadeOut on opacity { end: view.part.speakers.lifeTime; span: 5000 }

            Icon {
                anchors.centerIn: parent
                name: "speaking"
                color: Theme.cardInk
                rotation: view.part.isOnRight(speaker.place) ? 180 : 0
            }
        }
    }
    Repeater {
        model: view.part.bubbles

        Bubble {
            required property int place
            required property string content

            objectName: "chat_p" + place
            x: view.pointOf(view.pos_text_table, place).x
            y: view.pointOf(view.pos_text_table, place).y
            leftwards: view.part.isOnRight(place)
            upwards: place === 1 // clear of the action buttons
            text: content

            FadeOut on opacity { end: view.part.bubbles.lifeTime }
        }
    }

    IconButton {
        objectName: "chat_btn"
        visible: view.part.chatButtonShown
        x: view.width - Theme.tight - 2 * width
        y: view.edge
        icon.name: "chat"
        onClicked: view.part.ChatClick()
    }
    IconButton {
        objectName: "speaker_btn"
        visible: view.part.voice.shown
        x: Theme.tight + width
        y: view.edge
        icon.name: view.part.voice.bSpeaker ? "sound" : "sound_off"
        icon.color: view.part.voice.bSpeaker ? Theme.green : Theme.ivory
        onClicked: view.part.voice.onTouchSpeaker()
    }
    IconButton {
        objectName: "mic_btn"
        visible: view.part.voice.shown
        x: Theme.tight + 2 * width
        y: view.edge
        icon.name: "microphone"
        icon.color: view.part.voice.bMic ? Theme.green : Theme.ivory
        onClicked: view.part.voice.onTouchMic()
    }
    Rounded { // in the edge, so that it covers no action button
        visible: view.part.voice.bTips
        x: Theme.gap + 3 * Theme.touch
        y: view.edge + 4
        width: view.width - x - Theme.gap
        height: 80
        radius: Theme.radius
        color: Theme.card

        BodyText {
            objectName: "Text_tips"
            anchors.fill: parent
            anchors.leftMargin: Theme.gap
            anchors.rightMargin: Theme.gap
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            text: Lang.text("mic_needs_speaker")
            color: Theme.cardInk
            font.pixelSize: Theme.textSmall
        }
    }

    component Hop: SequentialAnimation {
        NumberAnimation { to: -10; duration: Theme.slow }
        NumberAnimation { to: -6; duration: Theme.slow / 3 }
        NumberAnimation { to: -10; duration: Theme.slow / 3 }
        NumberAnimation { to: -6; duration: Theme.slow / 3 }
    }
    // The last `span` milliseconds before `end`.
    component FadeOut: SequentialAnimation {
        id: fade

        property int end: span
        property int span: 1000

        running: Theme.factor > 0

        PauseAnimation { duration: Math.max(0, fade.end - fade.span) }
        NumberAnimation { to: 0; duration: fade.span }
    }
}
