import QtQuick
import Velkora.Ui

// What the player can do, with its price if it has one. A switch that is on has a green rim and a tick.
PlainButton {
    id: control

    property double price
    property bool priceOld          // not shown, but its room stays
    property bool on

    implicitHeight: 96
    leftPadding: 12
    rightPadding: 12

    contentItem: Item {
        opacity: control.enabled ? 1 : 0.45

        Spinner {
            anchors.centerIn: parent
            visible: control.waiting
            color: Theme.ivory
        }
        Digits {
            visible: !control.waiting
            width: parent.width
            middle: parent.height / 2 - (control.price ? 20 : control.on || lineCount > 1 ? 18 : 0)
            horizontalAlignment: Text.AlignHCenter
            text: control.text
            font.pixelSize: Theme.textBody
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: Theme.textSmall
            color: control.danger ? Theme.rose : Theme.ivory
        }
        Digits {
            visible: control.price > 0 && !control.priceOld && !control.waiting
            width: parent.width
            middle: parent.height / 2 + 18
            horizontalAlignment: Text.AlignHCenter
            text: Coins.text(control.price)
            font.pixelSize: Theme.textLarge
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: Theme.textSmall
        }
        Icon {
            visible: control.on && !control.waiting
            x: (parent.width - width) / 2
            y: parent.height / 2
            name: "check"
            size: 36
            color: Theme.green
        }
    }
    Rounded {
        visible: control.on
        anchors.fill: parent
        anchors.bottomMargin: 6
        radius: Theme.radius
        color: "transparent"
        border.width: 3
        border.color: Theme.green
    }
}
