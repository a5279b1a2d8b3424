pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Clubs
import Velkora.Ui

View {
    id: view

    required property ClubNoticePart part

    SlidingPage {
        title: Lang.text("notice")
        onBack: view.part.onCloseClick()

        Choices {
            id: tabs

            x: Theme.margin
            width: parent.width - 2 * x
            options: [Lang.text("club_requests"), Lang.text("club_activity")]
            index: view.part.showsLog ? 1 : 0
            onChosen: index => index === 0 ? view.part.onTabHandleClick() : view.part.onTabRecordClick()

            Badge {
                objectName: "img_red_record"
                x: tabs.width - width - Theme.space
                y: (tabs.height - height) / 2
                count: view.part.logBadge
            }
        }
        RowList {
            objectName: "ListView_Handle"
            anchors.fill: parent
            anchors.topMargin: tabs.height + Theme.tight
            visible: !view.part.showsLog
            rows: view.part.applications
            empty.iconName: "bell"
            empty.title: Lang.text("club_no_notice")

            delegate: Titled {
                id: application

                required property var row

                objectName: "application_" + row.id
                title: row.title

                PanelButton {
                    implicitHeight: application.row.isBuyIn ? 176 : 136
                    pressable: false

                    HeadPicture { address: application.row.head }
                    Caption {
                        text: application.row.name
                        note: application.row.note

                        Amount {
                            visible: application.row.isBuyIn
                            text: Lang.text("club_yi_dairu") + Coins.text(application.row.brought)
                            color: Theme.grey
                        }
                        Amount {
                            objectName: "asked"
                            visible: application.row.isBuyIn
                            text: Lang.text("club_shenqing_dairu") + Coins.text(application.row.asked)
                        }
                    }
                    Row {
                        visible: application.row.waits
                        spacing: Theme.tight

                        SmallButton {
                            objectName: "Button_Ignore"
                            width: 152
                            text: Lang.text("ignore")
                            onClicked: view.part.handleApply(false, application.row)
                        }
                        SmallButton {
                            objectName: "Button_Pass"
                            width: 120
                            agrees: true
                            text: Lang.text("pass")
                            onClicked: view.part.handleApply(true, application.row)
                        }
                    }
                    BodyText {
                        objectName: "Text_Handle"
                        visible: !application.row.waits
                        text: application.row.verdict
                        color: Theme.grey
                    }
                }
            }
        }
        RowList {
            objectName: "ListView_Records"
            anchors.fill: parent
            anchors.topMargin: tabs.height + Theme.tight
            visible: view.part.showsLog
            rows: view.part.log
            empty.iconName: "records"
            empty.title: Lang.text("club_no_records")

            delegate: Titled {
                id: line

                required property var row

                title: row.title

                PanelButton {
                    implicitHeight: 104
                    pressable: false

                    BodyText {
                        text: line.row.time
                        color: Theme.grey
                        font.pixelSize: Theme.textSmall
                    }
                    Caption { text: line.row.name; note: line.row.info }
                }
            }
        }
    }

    component Amount: FittedText {
        Layout.fillWidth: true
        font.pixelSize: Theme.textSmall
    }
}
