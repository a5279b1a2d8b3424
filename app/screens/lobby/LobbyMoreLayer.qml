import QtQuick
import QtQuick.Layouts
import Velkora.Lobby
import Velkora.Ui

View {
    id: view

    required property LobbyMorePart part

    TitleBar {
        id: titleBar

        title: Lang.text("more")
        canGoBack: false
    }
    ColumnLayout {
        anchors {
            left: parent.left
            right: parent.right
            top: titleBar.bottom
            margins: Theme.margin
            topMargin: Theme.wide
        }
        spacing: Theme.space

        HeadPicture {
            objectName: "Image_Head"
            Layout.alignment: Qt.AlignHCenter
            size: 208
            address: view.part.photo
        }
        BodyText {
            objectName: "Text_Name"
            Layout.fillWidth: true
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            maximumLineCount: 2
            text: view.part.name
            font.pixelSize: Theme.textTitle
            font.bold: true
        }
        BalancePill {
            objectName: "Text_Gold"
            Layout.alignment: Qt.AlignHCenter
            text: view.part.gold
        }
        RowGroup {
            Layout.topMargin: Theme.wide

            ListRow {
                objectName: "Panel_User"
                icon.name: "person"
                text: Lang.text("my_profile")
                arrow: true
                onClicked: view.part.onUserClick()
            }
            ListRow {
                objectName: "Panel_Shop"
                icon.name: "shop"
                text: Lang.text("shop")
                arrow: true
                onClicked: view.part.onShopClick()
            }
            ListRow {
                objectName: "Panel_Setting"
                icon.name: "settings"
                text: Lang.text("settings")
                arrow: true
                last: true
                onClicked: view.part.onSettingClick()
            }
        }
        BodyText {
            objectName: "Text_Version"
            Layout.alignment: Qt.AlignHCenter
            text: view.part.version
            color: Theme.grey
            font.pixelSize: Theme.textSmall
        }
    }
}
