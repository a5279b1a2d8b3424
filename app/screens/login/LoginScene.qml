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
    ColumnLayout {
        anchors {
            left: parent.left
            right: parent.right
            bottom: parent.bottom
            margins: Theme.margin
            bottomMargin: Theme.touch + Theme.insetBottom
        }
        spacing: Theme.space
        visible: view.part.buttonsShown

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
