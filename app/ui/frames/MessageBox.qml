import QtQuick
import QtQuick.Layouts

// A question or a notice in one or two sentences. Without cancelText there is one button.
DialogFrame {
    id: box

    property string text
    property string okText
    property string cancelText
    property bool danger            // what is confirmed can't be undone

    signal accepted
    signal rejected

    BodyText {
        Layout.fillWidth: true
        Layout.minimumHeight: 130
        Layout.leftMargin: Theme.gap
        Layout.rightMargin: Theme.gap
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        wrapMode: Text.Wrap
        text: box.text
        font.pixelSize: Theme.textLarge
        lineHeight: 1.1
    }
    RowLayout {
        Layout.topMargin: Theme.gap
        spacing: Theme.space

        MainButton {
            objectName: "ok_btn"
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            visible: !box.danger
            text: box.okText
            onClicked: box.accepted()
        }
        PlainButton {
            objectName: "danger_btn"
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            visible: box.danger
            danger: true
            text: box.okText
            onClicked: box.accepted()
        }
        PlainButton {
            objectName: "cancel_btn"
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            visible: text
            text: box.cancelText
            onClicked: box.rejected()
        }
    }
}
