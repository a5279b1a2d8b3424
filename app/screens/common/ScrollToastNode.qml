pragma ComponentBehavior: Bound
import QtQuick
import Velkora.Common
import Velkora.Ui

// Notices in a stack: upwards from the middle of the screen, or downwards from its top.
View {
    id: view

    required property ScrollToastPart part
    readonly property int pitch: 73

    Repeater {
        model: view.part.rows

        Rounded {
            id: row

            required property string words
            required property int slot
            required property bool shown

            objectName: "toast_" + slot
            x: (view.width - width) / 2
            y: view.part.atTop ? Theme.insetTop + Theme.tight + slot * view.pitch
                               : (view.height - height) / 2 - slot * view.pitch
            width: Math.max(431, Math.ceil(tips.contentWidth) + 2 * Theme.margin)
            height: 69
            visible: shown
            radius: Theme.radiusLarge
            color: Theme.ivory

            Behavior on y { NumberAnimation { duration: view.part.moveTime * Theme.factor; easing.type: Easing.OutCubic } }

            BodyText {
                id: tips

                objectName: "Text_tips"
                anchors.centerIn: parent
                width: view.width - 4 * Theme.margin
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: Theme.textSmall
                maximumLineCount: 1
                text: row.words
                color: Theme.night
            }
        }
    }
}
