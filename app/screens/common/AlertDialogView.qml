import QtQuick
import QtQuick.Layouts
import Velkora.Common
import Velkora.Ui

// An alert. Its words never scroll: long ones shrink, and are cut short beyond that.
View {
    id: view

    required property AlertDialogPart part

    opacity: part.fading ? 0 : 1

    Behavior on opacity { NumberAnimation { duration: view.part.fadeTime * Theme.factor } }

    DialogFrame {
        title: view.part.title
        closable: false

        BodyText {
            objectName: "text_info"
            Layout.fillWidth: true
            Layout.preferredHeight: 200
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            fontSizeMode: Text.Fit
            minimumPixelSize: Theme.textSmall
            text: view.part.content
        }
        RowLayout {
            visible: view.part.hasOk
            spacing: Theme.space

            MainButton {
                objectName: "button_ok"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                text: Lang.text("ok")
                onClicked: view.part.onButtonOK()
            }
            PlainButton {
                objectName: "button_calcle"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                visible: view.part.hasCancel
                text: Lang.text("alert_cancel")
                onClicked: view.part.onButtonCancle()
            }
        }
    }
}
