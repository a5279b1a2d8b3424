import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Velkora.Ui

// In a title bar: the way to the player's earlier feedback, with the red point of unread replies.
T.Button {
    id: control

    property alias unread: badge.count

    objectName: "record_btn"
    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: Theme.touch
    leftPadding: Theme.tight
    rightPadding: Theme.gap
    text: Lang.text("feedback_records")

    background: Item {
        FocusRing { shown: control.visualFocus }
    }
    contentItem: RowLayout {
        spacing: Theme.tight
        opacity: control.down ? 0.6 : 1

        Icon {
            name: "records"
            size: 36
        }
        BodyText {
            text: control.text
            font.pixelSize: Theme.textSmall
        }
    }

    Badge {
        id: badge

        objectName: "redpoint_feedback"
        anchors.right: parent.right
    }
}
