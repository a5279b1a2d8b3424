import QtQuick
import QtQuick.Templates as T
import Velkora.Ui

// A chip to press, with its bet as the text and its multiple under it. While it isn't enabled it is masked.
T.AbstractButton {
    id: button

    required property int image
    property int multiple: 1

    objectName: "jetton_button"
    width: 90
    height: 90
    scale: down ? 0.94 : 1

    Picture {
        anchors.fill: parent
        name: "table/jetton_" + button.image
    }
    Digits {
        x: (button.width - width) / 2
        middle: button.height / 2
        text: button.text
        font.pixelSize: 14
        color: "black"
    }
    Rounded {
        objectName: "jetton_mask"
        visible: !button.enabled
        anchors.fill: parent
        radius: width / 2
        color: Theme.shade
    }
    Rounded {
        objectName: "jettonBg"
        y: button.height + 20 - height / 2
        width: button.width
        height: 32
        radius: height / 2
        color: Theme.night

        BodyText {
            objectName: "jettonlv"
            anchors.centerIn: parent
            text: Lang.text("multi", [button.multiple])
            font.pixelSize: 20
        }
    }
}
