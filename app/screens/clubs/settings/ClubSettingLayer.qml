pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Clubs
import Velkora.Ui

View {
    id: view

    required property ClubSettingPart part
    readonly property var club: part.club

    SlidingPage {
        title: Lang.text("club_setting")
        backEnabled: !view.part.guided
        onBack: view.part.onCloseClick()
        tools: [
            IconButton {
                objectName: "Button_Edit_Name"
                visible: view.part.owns
                enabled: !view.part.guided
                icon.name: "edit"
                onClicked: view.part.onEditClubClick()
            },
            IconButton {
                objectName: "btn_share"
                icon.name: "share"
                framed: view.part.guided
                onClicked: view.part.onShareClick()
            }
        ]

        ColumnLayout {
            anchors {
                fill: parent
                margins: Theme.margin
                topMargin: 0
            }
            spacing: Theme.space

            ClubHeading { club: view.part.club }
            RowGroup {
                ListRow {
                    text: Lang.text("club_creator")
                    value: view.club.owner

                    HeadPicture { size: 64; address: view.club.ownerHead }
                }
                ListRow {
                    objectName: "btn_more_user"
                    enabled: !view.part.guided
                    text: view.part.memberCount
                    arrow: true
                    last: !view.part.owns
                    onClicked: view.part.onMoreUserClick()

                    Row {
                        spacing: -Theme.gap

                        Repeater {
                            model: view.part.heads

                            HeadPicture {
                                required property string modelData

                                size: 56
                                address: modelData
                            }
                        }
                    }
                }
                ListRow {
                    objectName: "Button_Admin"
                    visible: view.part.owns
                    enabled: !view.part.guided
                    text: Lang.text("club_manager_user")
                    arrow: true
                    last: true
                    onClicked: view.part.onManagerClick()
                }
            }
            RowGroup {
                id: switches

                visible: view.part.owns

                SwitchRow {
                    objectName: "Panel_StartGame"
                    text: Lang.text("club_setting_start_tips")
                    on: view.part.managersStart
                    onFlipped: view.part.onCbStartGameClick()
                }
                SwitchRow {
                    objectName: "Panel_CreateRoom"
                    text: Lang.text("club_setting_create_tips")
                    on: view.part.managersCreate
                    onFlipped: view.part.onCbCreateRoomClick()
                }
                SwitchRow {
                    objectName: "Panel_SearchClub"
                    text: Lang.text("club_setting_search_tips")
                    on: view.part.listed
                    last: true
                    onFlipped: view.part.onCbSearchClick()
                }
            }
            Item { Layout.fillHeight: true }
            RowLayout {
                Layout.topMargin: -Theme.space
                spacing: Theme.space

                Way {
                    objectName: "btn_club_zrgly"
                    visible: view.part.owns
                    enabled: !view.part.guided
                    text: Lang.text("club_zrgly_super")
                    onClicked: view.part.onGiveClick()
                }
                Way {
                    objectName: "btn_club_dismiss"
                    visible: view.part.owns
                    enabled: !view.part.guided
                    danger: true
                    text: Lang.text("club_dismiss")
                    onClicked: view.part.onDismissClick()
                }
                Way {
                    objectName: "btn_club_quit"
                    visible: !view.part.owns
                    danger: true
                    text: Lang.text("club_quit")
                    onClicked: view.part.onQuitClick()
                }
            }
        }
        GuideBubble {
            objectName: "share_tip"
            visible: view.part.guided
            x: parent.width - width - Theme.gap
            y: Theme.tight
            widest: 248
            pointsUp: true
            tipX: width - Theme.touch / 2
            text: Lang.text("guide_tips_setting_share")
        }
        GuideBubble {
            visible: view.part.guided && view.part.owns
            x: (parent.width - width) / 2
            y: switches.y + switches.height + Theme.tight
            pointsUp: true
            text: Lang.text("guide_tips_setting_config")
        }
    }

    component SwitchRow: ListRow {
        id: row

        property bool on

        signal flipped

        onClicked: flipped()

        Toggle {
            checked: row.on
            onToggled: row.flipped()
        }
    }
    component Way: PlainButton {
        Layout.fillWidth: true
        Layout.preferredWidth: 1
    }
}
