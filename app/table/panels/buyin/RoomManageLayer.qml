import QtQuick
import QtQuick.Layouts
import Velkora.Table
import Velkora.Ui

// The owner's word on a player's buy-in. Several applications are leafed through.
View {
    id: view

    required property RoomManagePart part

    DialogFrame {
        title: Lang.text("room_manage_title")
        onClosed: view.part.CloseClick()

        Pager {
            Layout.alignment: Qt.AlignHCenter
            Layout.topMargin: -Theme.gap
            visible: count > 1
            page: view.part.page
            count: view.part.pageCount
            onBack: view.part.OnLeftClick()
            onForward: view.part.OnRightClick()
        }
        HeadPicture {
            Layout.alignment: Qt.AlignHCenter
            size: 168
            address: view.part.headImgUrl
        }
        ColumnLayout {
            spacing: 0

            Line {
                objectName: "apply_player_name"
                text: view.part.playerName
                minimumPixelSize: Theme.textSmall
                font.pixelSize: Theme.textLarge
                font.bold: true
            }
            Line {
                objectName: "apply_player_id"
                text: Lang.text("id") + " " + view.part.playerIndex
                color: Theme.grey
            }
        }
        Rounded {
            Layout.fillWidth: true
            implicitHeight: 104
            radius: Theme.radius
            color: Theme.well

            FittedText {
                objectName: "lang_lb_want_to_buy"
                anchors.fill: parent
                anchors.margins: Theme.gap
                horizontalAlignment: Text.AlignHCenter
                text: Lang.text("want_to_buyin", [Coins.text(view.part.buyIn)])
                font.pixelSize: Theme.textLarge
                font.bold: true
            }
        }
        RowLayout {
            spacing: Theme.gap

            PlainButton {
                objectName: "btn_refuse"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                text: Lang.text("refuse")
                danger: true
                onClicked: view.part.OnClickRefuse()
            }
            PlainButton {
                objectName: "btn_agree"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                text: Lang.text("agree")
                agrees: true
                onClicked: view.part.OnClickAgree()
            }
        }
    }

    component Line: FittedText {
        Layout.fillWidth: true
        Layout.preferredHeight: 48
        horizontalAlignment: Text.AlignHCenter
    }
}
