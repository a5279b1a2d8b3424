pragma ComponentBehavior: Bound
import QtQuick
import Velkora.Common
import Velkora.Ui

// The dark with its hole, and the guide with her words in the half of the screen that the hole leaves free.
View {
    id: view

    required property GuidePart part
    readonly property rect box: part.litBox
    readonly property bool lit: box.width > 0
    readonly property int air: box.width > Theme.touch ? Theme.tight : 0    // an icon brings its own
    readonly property rect hole: Qt.rect(box.x - air, box.y - air, box.width + 2 * air, box.height + 2 * air)

    MultiPointTouchArea {   // a MouseArea can lose a finger for good
        anchors.fill: parent
        visible: view.part.masked
        onPressed: points => points.forEach(point => view.part.onTouch(Qt.point(point.x, point.y)))

        Footprint { anchors.fill: parent }
        Dark { width: view.width; height: view.hole.y }
        Dark { y: view.hole.y; width: view.hole.x; height: view.hole.height }
        Dark { x: view.hole.right; y: view.hole.y; width: view.width - x; height: view.hole.height }
        Dark { y: view.hole.bottom; width: view.width; height: view.height - y }
        Item {
            objectName: "hole"
            visible: view.lit
            x: view.hole.x
            y: view.hole.y
            width: view.hole.width
            height: view.hole.height
            clip: true

            Rounded {       // the dark in the corners
                anchors.fill: parent
                anchors.margins: -border.width
                radius: frame.radius + border.width
                color: "transparent"
                border.width: Theme.gap
                border.color: Theme.shade
            }
            Rounded {
                id: frame

                anchors.fill: parent
                radius: Theme.radiusLarge
                color: "transparent"
                border.width: 4
                border.color: Theme.gold
            }
        }
        // Behind the guide the dark is dense, so that no half-covered words show round her.
        Rectangle {
            id: backing

            readonly property color dense: Qt.alpha(Theme.shade, 1)
            readonly property real edge: view.lit ? Theme.wide : 240    // a short one would cut the list behind in two
            readonly property real fade: edge / height

            y: group.y - edge
            width: view.width
            height: group.height + 2 * edge
            visible: group.visible
            gradient: Gradient {
                GradientStop { position: 0; color: Qt.alpha(backing.dense, 0) }
                GradientStop { position: backing.fade; color: backing.dense }
                GradientStop { position: 1 - backing.fade; color: backing.dense }
                GradientStop { position: 1; color: Qt.alpha(backing.dense, 0) }
            }
        }
    }
    Column {
        id: group

        readonly property real wanted: (view.height - height) / 2 + view.part.offset.y
        readonly property real highest: view.lit && view.hole.y < view.height / 2 ? view.hole.bottom + Theme.wide : Theme.insetTop
        readonly property real lowest: (view.lit && view.hole.y >= view.height / 2 ? view.hole.y : view.height) - Theme.wide - height
        property real away          // 1 is outside the screen

        objectName: "GuideNode"
        visible: view.part.info
        x: view.part.offset.x
        y: Math.max(highest, Math.min(wanted + view.part.infoOffset.y, lowest))
        width: view.width
        spacing: Theme.space

        NumberAnimation on away { from: view.part.slidesIn ? 1 : 0; to: 0; duration: Theme.slow; easing.type: Easing.OutCubic }

        GuideBubble {
            objectName: "Panel_Text"
            x: Math.min((view.width - width) / 2 + view.part.infoOffset.x, view.width - Theme.margin - width) + group.away * view.width
            width: Math.min(view.part.infoSize.width, view.width - 2 * Theme.margin)
            height: view.part.infoSize.height || words.height + 2 * Theme.space
            words.y: (height - words.height) / 2
            words.font.pixelSize: Theme.textBody
            tipX: figure.x + figure.width * 0.7 - x
            text: view.part.info

            MouseArea { anchors.fill: parent }
        }
        Picture {
            id: figure

            x: 140 - group.away * view.width
            width: 280
            height: 280
            name: "guide"
        }
        MainButton {
            objectName: "Button_ShowMe"
            x: (view.width - width) / 2
            width: 400
            visible: view.part.canShowMe
            opacity: 1 - group.away
            text: Lang.text("show_me")
            onClicked: view.part.onShowMeClick()
        }
        LinkButton {
            objectName: "Button_Quit"
            x: (view.width - width) / 2
            visible: view.part.canQuit
            opacity: 1 - group.away
            text: Lang.text("guide_tips_quit")
            onClicked: view.part.onQuitClick()
        }
    }

    component Dark: Rectangle { color: Theme.shade }
}
