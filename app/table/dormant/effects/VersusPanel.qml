import QtQuick
import Velkora.Table
import Velkora.Ui

// One of the two players: his head and his name.
EffectPicture {
    id: panel

    required property VersusPart part
    required property int number    // 1 or 2

    effect: "panel"
    width: 128
    height: 188

    HeadPicture {
        objectName: "head_img_" + panel.number
        anchors.centerIn: parent
        anchors.verticalCenterOffset: -18
        size: 105
        address: panel.part.heads[panel.number - 1]
    }
    FittedText {
        objectName: "name_text_" + panel.number
        anchors.centerIn: parent
        anchors.verticalCenterOffset: 64
        width: panel.width - 12
        horizontalAlignment: Text.AlignHCenter
        text: panel.part.names[panel.number - 1]
        font.pixelSize: Theme.textSmall
        minimumPixelSize: 12
    }
}
