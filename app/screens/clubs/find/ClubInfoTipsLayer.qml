import QtQuick
import QtQuick.Layouts
import Velkora.Clubs
import Velkora.Ui

View {
    id: view

    required property ClubInfoTipsPart part
    readonly property var card: part.card

    DialogFrame {
        closable: true
        onClosed: view.part.onCloseClick()
        onPressedBeside: view.part.onCloseClick()

        ClubHeading { club: view.part.card }
        Fact {
            objectName: "text_count"
            Layout.alignment: Qt.AlignHCenter
            Layout.topMargin: -Theme.gap
            rightPadding: 0
            iconName: "players"
            text: view.card.members
        }
        SectionTitle {
            visible: view.card.summary
            leftPadding: 0
            text: Lang.text("club_notice")
        }
        ScrollArea {
            visible: view.card.summary
            Layout.fillWidth: true
            Layout.topMargin: -Theme.gap
            Layout.preferredHeight: Math.min(contentHeight, 280)
            contentHeight: summary.height

            BodyText {
                id: summary

                objectName: "text_desc"
                width: parent.width - Theme.gap
                wrapMode: Text.Wrap
                text: view.card.summary
            }
        }
    }
}
