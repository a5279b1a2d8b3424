pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Login
import Velkora.Ui

// The way in. While a stored login is tried, the buttons stay away.
View {
    id: view

    required property LoginPart part

    Ground {
        anchors.fill: parent

        Brand { }
    }
    BodyText {
        objectName: "proj_version"
        anchors {
            right: parent.right
            top: parent.top
            margins: Theme.margin
            topMargin: Theme.margin + Theme.insetTop
        }
        text: view.part.version
        color: Theme.grey
        font.pixelSize: Theme.textSmall
    }
    Repeater {          // who has a stored login never sees them
        model: view.part.buttonsShown ? 1 : 0

        ColumnLayout {
            x: Theme.margin
            y: view.height - height - Theme.touch - Theme.insetBottom
            width: view.width - 2 * Theme.margin
            spacing: Theme.space

            MainButton {
                objectName: "social_btn"
                Layout.fillWidth: true
                icon.name: "players"
                text: Lang.text("social_login")
                onClicked: view.part.onSocialLoginClick()
            }
            PlainButton {
                objectName: "guest_btn"
                Layout.fillWidth: true
                icon.name: "person"
                text: Lang.text("guest_login")
                onClicked: view.part.onGuestLoginClick()
            }
        }
    }
}
