pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Templates as T
import Velkora.Lobby
import Velkora.Ui

View {
    id: view

    required property AdPart part

    Rectangle {
        anchors.fill: parent
        color: Qt.alpha(Theme.shade, 0.94)      // no words of the lobby show between the dots
    }
    Footprint { anchors.fill: parent }
    IconButton {
        objectName: "Btn_Close"
        anchors {
            right: parent.right
            rightMargin: Theme.space
            bottom: pages.top
            bottomMargin: Theme.tight
        }
        framed: true
        icon.name: "close"
        onClicked: view.part.onCloseClick()
    }
    ListView {
        id: pages

        objectName: "PageView"
        anchors.centerIn: parent
        width: parent.width
        height: (width - 2 * Theme.margin) * 700 / 720      // the shape of a slide
        orientation: ListView.Horizontal
        snapMode: ListView.SnapOneItem
        highlightRangeMode: ListView.StrictlyEnforceRange
        highlightMoveDuration: Theme.slow
        highlightMoveVelocity: -1
        cacheBuffer: width                                  // the next picture is there before it is swiped in
        model: view.part.slides
        currentIndex: view.part.page
        onCurrentIndexChanged: view.part.pageViewEvent(currentIndex)

        delegate: Item {
            id: page

            required property int index
            required property string modelData

            width: pages.width
            height: pages.height

            AdSlide {
                objectName: "slide_" + page.index
                anchors {
                    fill: parent
                    leftMargin: Theme.margin
                    rightMargin: Theme.margin
                }
                address: page.modelData
            }
        }
    }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.top: pages.bottom

        Repeater {
            model: pages.count

            T.AbstractButton {
                id: dot

                required property int index

                objectName: "dot_" + index
                width: Math.min(100, view.width / Math.max(1, pages.count))
                height: Theme.touch
                enabled: index !== view.part.page
                onClicked: view.part.onDotClick(index)

                Rounded {
                    anchors.centerIn: parent
                    width: 20
                    height: width
                    radius: width / 2
                    color: Theme.ivory
                    opacity: dot.enabled ? 0.35 : 1
                }
            }
        }
    }
}
