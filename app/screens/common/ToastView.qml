import QtQuick
import Velkora.Common
import Velkora.Ui

// A word in passing, a third of the way down: clear of the gold button, of the pot and of the player's own cards. Where
// a dialog has its title there, it stands above that.
View {
    id: view

    required property ToastPart part

    Rounded {
        id: frame

        readonly property int usualY: view.height / 3 - Theme.gap
        readonly property int titleHeight: 160
        readonly property bool onTitle: view.part.dialogTop > 0 && view.part.dialogTop < usualY + height + Theme.space
                                        && view.part.dialogTop + titleHeight > usualY

        objectName: "image_toast_frame"
        x: (view.part.placed ? view.part.position.x : view.width / 2) - width / 2
        y: view.part.placed ? view.part.position.y - height / 2
         : onTitle ? view.part.dialogTop - height - Theme.space : usualY
        width: Math.ceil(words.contentWidth) + 2 * Theme.margin
        height: words.height + 2 * Theme.gap
        visible: words.text
        radius: Math.min(height / 2, Theme.radiusLarge)
        color: Theme.ivory

        states: State {
            name: "faded"
            when: view.part.fading

            PropertyChanges { frame.opacity: 0 }
        }
        transitions: Transition {
            to: "faded"

            NumberAnimation { property: "opacity"; duration: view.part.fadeTime * Theme.factor }
        }

        Shadow { }
        BodyText {
            id: words

            objectName: "text_content"
            anchors.centerIn: parent
            width: view.width - 4 * Theme.margin
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            maximumLineCount: 5
            text: view.part.content
            color: Theme.night
        }
    }
}
