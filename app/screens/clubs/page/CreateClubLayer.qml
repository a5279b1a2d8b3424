import QtQuick
import QtQuick.Layouts
import Velkora.Clubs
import Velkora.Ui

View {
    id: view

    required property CreateClubPart part

    SlidingPage {
        title: Lang.text(view.part.edits ? "club_edit" : "club_create")
        backEnabled: !view.part.locked
        onBack: view.part.onCloseClick()

        ColumnLayout {
            anchors.fill: parent
            anchors.margins: Theme.margin
            spacing: Theme.gap

            ClubIcon {
                Layout.alignment: Qt.AlignHCenter
                Layout.topMargin: Theme.wide
                Layout.preferredWidth: 200
                Layout.preferredHeight: 200
                number: view.part.icon

                Tip { x: (parent.width - width) / 2; shown: view.part.guided; text: Lang.text("guide_tips_create_icon") }
            }
            SectionTitle {
                Layout.topMargin: Theme.wide
                text: Lang.text("club_name")
            }
            TextEntry {
                objectName: "TextField_name"
                enabled: !view.part.waiting
                Layout.fillWidth: true
                horizontalAlignment: Text.AlignHCenter
                limit: view.part.longestName
                text: view.part.name
                onTextEdited: view.part.name = text

                Tip { shown: view.part.guided; text: Lang.text("guide_tips_create_name") }
            }
            SectionTitle {
                Layout.topMargin: Theme.margin
                text: Lang.text("club_introduction")
            }
            TextBox {
                objectName: "TextField_introduction"
                Layout.fillWidth: true
                limit: view.part.longestSummary
                text: view.part.summary
                onEdited: words => view.part.summary = words

                Tip { shown: view.part.guided; text: Lang.text("guide_tips_create_info") }
            }
            Item { Layout.fillHeight: true }
            MainButton {
                objectName: "btn_create"
                Layout.fillWidth: true
                text: Lang.text(view.part.edits ? "club_save" : "club_create")
                waiting: view.part.waiting
                onClicked: view.part.onCreateClick()

                Tip { x: (parent.width - width) / 2; shown: view.part.guided; text: Lang.text("guide_tips_create_create") }
            }
        }
    }

    component Tip: GuideBubble {
        property bool shown

        visible: shown
        x: parent.width - width
        y: -height - Theme.gap
        widest: 440
    }
}
