import QtQuick
import QtQuick.Layouts
import Velkora.Table
import Velkora.Ui

// Who is playing, and how loud.
View {
    id: view

    required property SettingsPart part

    DialogFrame {
        title: Lang.text("settings")
        onClosed: view.part.CloseClick()

        RowLayout {
            spacing: Theme.space

            HeadPicture {
                objectName: "head_sprite"
                size: 112
                address: view.part.photo
            }
            ColumnLayout {
                spacing: 0

                BodyText {
                    objectName: "playername"
                    Layout.fillWidth: true
                    text: view.part.name
                    font.pixelSize: Theme.textLarge
                    font.bold: true
                }
                BodyText {
                    objectName: "playerid"
                    text: view.part.playerId
                    color: Theme.grey
                }
            }
        }
        Volume {
            iconName: "music"
            label: Lang.text("set_music")
            switchName: "music_check"
            sliderName: "Slider_1"
            isOn: view.part.musicOn
            volume: view.part.musicVolume
            onSwitched: view.part.MusicEvent()
            onMoved: to => view.part.musicEvent(to)
        }
        Volume {
            iconName: "sound"
            label: Lang.text("set_sound")
            switchName: "sound_check"
            sliderName: "Slider_2"
            isOn: view.part.soundOn
            volume: view.part.effectVolume
            onSwitched: view.part.SoundEvent()
            onMoved: to => view.part.soundEvent(to)
        }
        PlainButton {
            objectName: "change_btn"
            Layout.fillWidth: true
            visible: view.part.changeBtnVisible
            icon.name: "logout"
            text: Lang.text("set_account")
            onClicked: view.part.ChangeAccountClick()
        }
        BodyText {
            objectName: "Version_number"
            Layout.alignment: Qt.AlignHCenter
            text: view.part.version
            color: Theme.grey
            font.pixelSize: Theme.textSmall
        }
    }

    component Volume: RowGroup {
        id: group

        property string iconName
        property string label
        property string switchName
        property string sliderName
        property bool isOn
        property real volume

        signal switched
        signal moved(real to)

        color: Theme.raised
        radius: Theme.radius

        ListRow {
            implicitHeight: Theme.touch
            icon.name: group.iconName
            text: group.label
            last: true
            onClicked: group.switched()

            Toggle {
                objectName: group.switchName
                checked: group.isOn
                onToggled: group.switched()
            }
        }
        SlideBar {
            objectName: group.sliderName
            Layout.fillWidth: true
            Layout.leftMargin: Theme.gap
            Layout.rightMargin: Theme.gap
            stepless: true
            value: group.volume
            onMoved: group.moved(value)
        }
    }
}
