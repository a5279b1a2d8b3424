import QtQuick
import QtQuick.Layouts
import Velkora.Common
import Velkora.Ui

View {
    id: view

    required property GuideRewardPart part

    DialogFrame {
        title: Lang.text("congratulations")
        closable: false

        RowLayout {
            Layout.alignment: Qt.AlignHCenter
            spacing: Theme.space

            Picture {
                Layout.preferredWidth: 176
                Layout.preferredHeight: 144
                name: "coins3"
            }
            BodyText {
                objectName: "text_coin"
                text: view.part.count
                color: Theme.gold
                font.pixelSize: 56
                font.bold: true
            }
        }
        MainButton {
            objectName: "ok_btn"
            Layout.fillWidth: true
            text: Lang.text("ok")
            onClicked: view.part.OkClick()
        }
    }
}
