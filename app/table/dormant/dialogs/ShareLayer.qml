import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Velkora.Table
import Velkora.Ui

// The two ways to pass the game on.
View {
    id: view

    required property SharePart part

    DialogFrame {
        title: Lang.text("share")
        onClosed: view.part.OnCloseButtonClick()

        RowLayout {
            spacing: Theme.space

            Way {
                objectName: "share_weixin"
                icon.name: "talk"
                text: Lang.text("share_to_chat")
                onClicked: view.part.OnShareToWXButtonClick()
            }
            Way {
                objectName: "share_friends"
                icon.name: "feed"
                text: Lang.text("share_to_feed")
                onClicked: view.part.OnShareToWxCirleOfFriendButtonClick()
            }
        }
    }

    component Way: T.Button {
        id: way

        Layout.fillWidth: true
        Layout.preferredWidth: 1
        implicitHeight: 248
        padding: Theme.gap
        topPadding: Theme.margin

        background: Rounded {
            radius: Theme.radius
            color: way.down ? Theme.well : Theme.raised
            border.width: 2
            border.color: Theme.line

            FocusRing { shown: way.visualFocus }
        }
        contentItem: ColumnLayout {
            Icon {
                Layout.alignment: Qt.AlignHCenter
                name: way.icon.name
                size: 96
            }
            BodyText {
                Layout.fillWidth: true
                Layout.fillHeight: true
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.Wrap
                text: way.text
            }
        }
    }
}
