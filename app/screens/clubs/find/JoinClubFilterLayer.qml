import QtQuick
import Velkora.Clubs
import Velkora.Ui

View {
    id: view

    required property JoinClubFilterPart part

    SlidingPage {
        title: Lang.text("club_shaixuan")
        onBack: view.part.onCloseClick()
        tools: LinkButton {
            objectName: "clear_btn"
            rightPadding: Theme.gap
            text: Lang.text("clear")
            onClicked: view.part.onClearClick()
        }

        Panel {
            x: Theme.margin
            width: parent.width - 2 * x
            height: 120

            CheckMark {
                objectName: "CheckBox_Empty"
                anchors.fill: parent
                anchors.leftMargin: Theme.margin
                text: Lang.text("club_has_empty")
                checked: view.part.withVacancies
                onToggled: view.part.onCheckBoxEvent()
            }
        }
        MainButton {
            objectName: "btn_sure"
            x: Theme.margin
            y: parent.height - height - Theme.margin
            width: parent.width - 2 * x
            text: Lang.text("ok")
            onClicked: view.part.onSubmitClick()
        }
    }
}
