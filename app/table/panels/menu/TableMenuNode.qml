import QtQuick
import Velkora.Table
import Velkora.Ui

// Hangs from the menu button. A touch beside it closes it. The way out is last, far from the button that opened it.
View {
    id: view

    required property TableMenuPart part
    readonly property TablePart table: part.table

    Rectangle {
        anchors.fill: parent
        color: Qt.alpha(Theme.shade, 0.5)

        MouseArea {
            anchors.fill: parent
            onClicked: view.part.OnMenuUpButtonClick()
        }
        NumberAnimation on opacity { from: 0; to: 1; duration: Theme.quick }
    }
    Footprint { anchors.fill: panel }
    RowGroup {
        id: panel

        objectName: "order_bg"
        x: 12
        y: Theme.insetTop + 92
        width: 464
        raised: true
        transformOrigin: Item.TopLeft

        NumberAnimation on scale { from: 0.8; to: 1; duration: Theme.quick; easing.type: Easing.OutCubic }

        Line {
            objectName: "lang_btn_room_management"
            visible: view.table.room.creatorOrAdmin
            icon.name: "players"
            text: Lang.text("room_management")
            onClicked: view.part.OnRoomManageButtonClick()

            Badge {
                objectName: "redSpotFlagInside"
                count: view.table.incomingBuyIns.count
            }
        }
        Line {
            objectName: "lang_btn_pause"
            visible: view.table.room.creatorOrAdmin && !view.table.room.paused
            icon.name: "pause"
            text: Lang.text("pause")
            onClicked: view.part.OnPauseButtonClick()
        }
        Line {
            objectName: "lang_btn_start"
            visible: view.table.room.creatorOrAdmin && view.table.room.paused
            icon.name: "play"
            text: Lang.text("start")
            onClicked: view.part.OnPauseToStartClick()
        }
        SwitchLine {
            objectName: "lang_btn_room_sound"
            icon.name: "music"
            text: Lang.text("room_sound")
            note: Lang.text("room_sound_note")
            isOn: view.part.musicOn
            onClicked: view.part.OnSoundButtonClick()
        }
        SwitchLine {
            objectName: "lang_btn_room_voice"
            icon.name: "sound"
            text: Lang.text("room_voice")
            note: Lang.text("room_voice_note")
            isOn: view.part.effectsOn
            onClicked: view.part.OnVoiceButtonClick()
        }
        Line {
            objectName: "lang_btn_game_rule"
            icon.name: "info"
            text: Lang.text("game_rule")
            onClicked: view.part.OnRuleButtonClick()
        }
        Line {
            objectName: "lang_btn_standup"
            enabled: view.table.seats.seated && !view.table.cards.dealing
            icon.name: "stand"
            text: Lang.text("standup")
            onClicked: view.part.OnStandUpButtonClick()
        }
        Line {
            objectName: "lang_btn_disband_room"
            visible: view.table.room.creatorOrAdmin
            icon.name: "disband"
            text: Lang.text("disband_room")
            onClicked: view.part.OnDissolveButtonClick()
        }
        Line {
            objectName: "lang_btn_exit_room"
            icon.name: "logout"
            text: Lang.text("exit_room")
            last: true
            onClicked: view.part.OnExitButtonClick()
        }
    }

    component Line: ListRow {
        implicitHeight: Theme.touch
        pressable: true
        // Qt shapes a capitalised first letter apart from the rest, which tears a Hindi or Tamil syllable.
        font.capitalization: /^[a-z]/.test(text) ? Font.Capitalize : Font.MixedCase
    }
    component SwitchLine: Line {
        id: line

        property bool isOn

        implicitHeight: Theme.touch + Theme.gap // for the note

        Toggle {
            checked: line.isOn
            onToggled: line.clicked()
        }
    }
}
