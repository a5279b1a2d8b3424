import QtQuick
import QtQuick.Templates as T

// Several lines to type, and how many of the allowed characters they take. An emoji counts as one, and what would
// pass the limit is refused whole.
Rounded {
    id: box

    property string text
    property string placeholderText
    property int limit: 500
    property bool countsDown    // shows how many are left instead

    signal edited(string text)
    signal refused

    function lengthOf(words: string): int { return words.replace(/[\uD800-\uDBFF][\uDC00-\uDFFF]/g, "_").length }

    implicitWidth: 400
    implicitHeight: 280
    radius: Theme.radius
    color: Theme.well
    border.width: field.activeFocus ? 3 : 2
    border.color: field.activeFocus ? Theme.ivory : Theme.line
    opacity: enabled ? 1 : 0.5

    onTextChanged: field.show(text)
    Component.onCompleted: field.show(text)

    ScrollArea {
        anchors {
            fill: parent
            margins: Theme.tight
            bottomMargin: counter.height + Theme.gap
        }

        T.TextArea.flickable: T.TextArea {
            id: field

            property string taken   // the last text within the limit

            function show(words: string) {
                taken = words
                if (text !== words)
                    text = words
            }

            implicitHeight: contentHeight + topPadding + bottomPadding
            leftPadding: Theme.gap
            rightPadding: Theme.gap
            topPadding: Theme.gap
            textFormat: TextEdit.PlainText
            wrapMode: TextEdit.Wrap
            color: Theme.ivory
            selectionColor: Theme.green
            selectedTextColor: Theme.night
            font.pixelSize: Theme.textBody

            onTextChanged: {
                if (text === taken)
                    return
                if (box.lengthOf(text) <= Math.max(box.limit, box.lengthOf(taken) - 1)) {
                    taken = text
                    box.edited(text)
                    return
                }
                const cursor = Math.max(0, cursorPosition - (text.length - taken.length))
                text = taken
                cursorPosition = Math.min(cursor, length)
                box.refused()
            }
        }
    }
    BodyText {
        x: Theme.space
        y: Theme.space
        width: box.width - 2 * x
        visible: !field.text && !field.preeditText
        wrapMode: Text.Wrap
        text: box.placeholderText
        color: Theme.grey
    }
    BodyText {
        id: counter

        objectName: "counter"
        anchors {
            right: parent.right
            rightMargin: Theme.space
            bottom: parent.bottom
            bottomMargin: Theme.tight
        }
        text: box.countsDown ? box.limit - box.lengthOf(field.taken) : box.lengthOf(field.taken) + "/" + box.limit
        color: Theme.grey
        font.pixelSize: Theme.textSmall
    }
}
