import QtQuick
import Velkora.Ui

// The gold button of the table: what it does, and large what it costs.
MainButton {
    id: control

    property double price
    property bool priceOld          // not shown, but its room stays

    leftPadding: 12
    rightPadding: 12
    contentItem: Face { button: control }

    component Face: Item {
        id: face

        required property var button

        Spinner {
            anchors.centerIn: parent
            visible: face.button.waiting
            color: Theme.goldInk
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: !face.button.waiting
            height: face.height
            spacing: 14

            Digits {
                id: word

                width: Math.min(implicitWidth, face.width * 0.48)
                middle: face.height / 2
                text: face.button.text
                font.pixelSize: Theme.textLarge
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: Theme.textSmall
                color: face.button.enabled ? Theme.goldInk : Theme.grey
            }
            Item {
                visible: face.button.price > 0  // all in, when the stake took the last chips
                width: number.width
                height: face.height

                Digits {
                    id: number

                    objectName: "add_coin_num"
                    visible: !face.button.priceOld
                    width: Math.min(implicitWidth, face.width - word.width - 14)
                    middle: face.height / 2
                    text: Coins.text(face.button.price)
                    font.pixelSize: face.button.price < 1e5 ? 48 : face.button.price < 1e7 ? 40 : Theme.textLarge
                    fontSizeMode: Text.HorizontalFit
                    minimumPixelSize: Theme.textSmall
                    color: word.color
                }
            }
        }
    }
}
