import QtQuick
import QtQuick.Templates as T
import Velkora.Ui

// The tool's control: small words on a chip, which grows while it is pressed.
T.Button {
    id: control

    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: Theme.touch
    leftPadding: Theme.gap
    rightPadding: Theme.gap
    topInset: Theme.tight
    bottomInset: Theme.tight
    font.pixelSize: Theme.textBody
    scale: down ? 1.05 : 1

    background: Rounded {
        radius: Theme.radiusSmall
        color: Theme.raised
        border.width: 2
        border.color: Theme.line

        FocusRing { shown: control.visualFocus }
    }
    contentItem: FittedText {
        horizontalAlignment: Text.AlignHCenter
        text: control.text
        font.pixelSize: control.font.pixelSize
    }
}
