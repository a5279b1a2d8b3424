import QtQuick
import Velkora.Tools
import Velkora.Ui

View {
    id: view

    required property ToolLabelPart part

    readonly property bool heading: part.kind === ToolLabelPart.Heading

    Rounded {
        property real risen

        anchors.horizontalCenter: parent.horizontalCenter
        y: view.heading ? Theme.insetTop + Theme.touch
         : view.part.kind === ToolLabelPart.Notice ? view.height / 2 - 200
         : view.height / 2 + view.part.row * 60 - risen
        width: Math.ceil(words.contentWidth) + 2 * Theme.gap
        height: words.height + 2 * Theme.tight
        radius: Theme.radiusSmall
        color: Theme.night
        opacity: view.part.fading ? 0 : 1

        NumberAnimation on risen { from: 0; to: 80; duration: 400 * Theme.factor; easing.type: Easing.OutCubic }
        Behavior on opacity { NumberAnimation { duration: Theme.quick } }

        BodyText {
            id: words

            objectName: "words"
            anchors.centerIn: parent
            width: view.width - 4 * Theme.margin
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            maximumLineCount: 4
            text: view.part.words
            color: view.part.color
            font.pixelSize: view.heading ? Theme.textSmall : Theme.textBody
        }
    }
}
