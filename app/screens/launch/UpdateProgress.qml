import QtQuick
import QtQuick.Layouts
import Velkora.Launch
import Velkora.Ui

ColumnLayout {
    id: progress

    required property UpdatePart part

    spacing: Theme.space

    BodyText {
        objectName: "update_message"
        Layout.fillWidth: true
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
        text: progress.part.message
        color: progress.part.failed ? Theme.rose : Theme.ivory
    }
    Rounded {
        Layout.fillWidth: true
        implicitHeight: Theme.gap
        visible: progress.part.updating
        radius: height / 2
        color: Theme.line

        Rounded {
            width: parent.width * progress.part.percent / 100
            height: parent.height
            radius: parent.radius
            color: Theme.green

            Behavior on width { NumberAnimation { duration: Theme.quick; easing.type: Easing.OutCubic } }
        }
    }
    BodyText {
        objectName: "update_info"
        Layout.alignment: Qt.AlignHCenter
        visible: progress.part.updating
        text: progress.part.percent + "%"
        font.pixelSize: Theme.textLarge
        font.bold: true
    }
    MainButton {
        objectName: "retry_btn"
        Layout.fillWidth: true
        visible: progress.part.failed
        text: Lang.text("try_again")
        onClicked: progress.part.ClickUpdateInfo()
    }
}
