pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Clubs
import Velkora.Ui

View {
    id: view

    required property ClubMemberPart part
    readonly property bool lists: part.showType === ClubMemberPart.GUEST_LIST
    readonly property bool choosesManagers: part.showType === ClubMemberPart.MANAGER_CHANGE

    SlidingPage {
        title: Lang.text(view.lists ? "club_guest_list" : view.choosesManagers ? "club_manager_user" : "club_zrgly_super")
        onBack: view.part.onCloseClick()
        tools: LinkButton {
            objectName: "sort_btn"
            rightPadding: Theme.gap
            visible: view.lists
            text: Lang.text("sort") + (view.part.reversed ? " ↑" : " ↓")
            onClicked: {
                view.part.onSortClick()
                list.positionViewAtBeginning()
            }
        }

        ColumnLayout {
            id: bars

            x: Theme.margin
            width: parent.width - 2 * x
            spacing: Theme.gap

            Choices {
                Layout.fillWidth: true
                visible: view.choosesManagers
                options: [Lang.text("manager_add"), Lang.text("manager_del")]
                index: view.part.appoints ? 0 : 1
                onChosen: tab => {
                    if (tab !== index)
                        tab === 0 ? view.part.onTabAddManagerClick() : view.part.onTabDelManagerClick()
                }
            }
            SearchLine {
                visible: !view.lists
                maximumLength: 7
                placeholderText: "ID"
                onSearched: words => view.part.onSearchClick(words)
            }
            RowLayout {
                SectionTitle { Layout.fillWidth: true; text: Lang.text("user_name") }
                SectionTitle { rightPadding: view.part.manages ? 120 : Theme.space; text: Lang.text("last_play_time") }
            }
        }
        RowList {
            id: list

            readonly property int rowHeight: 120

            objectName: "Panel_List"
            anchors.fill: parent
            anchors.topMargin: bars.height + Theme.tight
            rows: view.part.members
            reuseItems: true
            displaced: null
            empty.iconName: "players"
            empty.title: Lang.text("club_nobody")
            onContentYChanged: view.part.checkNextPageData((contentY - originY) / (rowHeight + spacing))

            delegate: PanelButton {
                id: member

                required property var row

                objectName: "member_" + row.key
                width: list.width
                implicitHeight: list.rowHeight
                pressable: false

                HeadPicture { size: 80; address: member.row.head }
                Caption { text: member.row.name; note: "ID: " + member.row.key }
                BodyText {
                    text: member.row.played
                    color: Theme.grey
                    font.pixelSize: Theme.textSmall
                }
                Item {
                    Layout.preferredWidth: 72
                    Layout.preferredHeight: Theme.touch
                    visible: view.part.manages

                    IconButton {
                        objectName: member.row.canAdd ? "Btn_Add" : "Btn_Del"
                        visible: member.row.canAdd || member.row.canDelete
                        icon.name: member.row.canAdd ? "plus" : "minus"
                        icon.color: member.row.canAdd ? Theme.ivory : Theme.rose
                        framed: true
                        onClicked: member.row.canAdd ? view.part.onAddClick(member.row.key) : view.part.onDelClick(member.row.key)
                    }
                }
            }
        }
    }
}
