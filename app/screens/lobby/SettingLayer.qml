import QtQuick
import QtQuick.Layouts
import Velkora.Lobby
import Velkora.Ui

View {
    id: view

    required property SettingPart part

    SlidingPage {
        title: Lang.text("settings")
        onBack: view.part.onCloseClick()

        ColumnLayout {
            anchors.fill: parent
            anchors.margins: Theme.margin
            spacing: Theme.space

            RowGroup {
                ListRow {
                    objectName: "Panel_Music"
                    icon.name: "music"
                    text: Lang.text("voice")
                    onClicked: view.part.onMusicClick()

                    Toggle {
                        objectName: "music_switch"
                        checked: view.part.musicOn
                        onToggled: view.part.onMusicClick()
                    }
                }
                ListRow {
                    objectName: "Panel_Sound"
                    icon.name: "sound"
                    text: Lang.text("sound")
                    last: true
                    onClicked: view.part.onSoundClick()

                    Toggle {
                        objectName: "sound_switch"
                        checked: view.part.soundOn
                        onToggled: view.part.onSoundClick()
                    }
                }
            }
            RowGroup {
                ListRow {
                    objectName: "Panel_Share"
                    icon.name: "share"
                    text: Lang.text("share")
                    arrow: true
                    onClicked: view.part.onShareClick()
                }
                ListRow {
                    objectName: "Panel_Lang"
                    icon.name: "language"
                    text: Lang.text("language")
                    value: view.part.language
                    arrow: true
                    last: true
                    onClicked: view.part.onLangClick()
                }
            }
            Item { Layout.fillHeight: true }
            PlainButton {
                objectName: "logout_btn"
                Layout.fillWidth: true
                icon.name: "logout"
                text: Lang.text("log_out")
                danger: true
                onClicked: view.part.onLogoutClick()
            }
        }
    }
}
