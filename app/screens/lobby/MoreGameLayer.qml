pragma ComponentBehavior: Bound
import QtQuick
import Velkora.Lobby
import Velkora.Ui

// More games: pages side by side, turned by a swipe or by the arrows.
View {
    id: view

    required property MoreGamePart part

    SlidingPage {
        title: Lang.text("more_games_title")
        opacity: view.part.closing ? 0 : 1
        onBack: view.part.onBackClick()

        Behavior on opacity { NumberAnimation { duration: Theme.slow; easing.type: Easing.OutCubic } }

        MouseArea {
            id: pages

            objectName: "PageView_GameList"
            x: Theme.margin
            y: Theme.margin
            width: parent.width - 2 * Theme.margin
            height: 480
            clip: true
            drag.target: pull
            drag.axis: Drag.XAxis
            drag.filterChildren: true
            drag.onActiveChanged: {
                glide.enabled = !pages.drag.active
                if (pages.drag.active)
                    return
                if (Math.abs(pull.x) > Theme.touch)
                    view.part.onSwipe(pull.x < 0)
                pull.x = 0
            }

            Panel { anchors.fill: parent; visible: view.part.pageCount > 0 }
            Item { id: pull }       // how far the finger has gone
            Item {
                x: pull.x - (view.part.page - 1) * pages.width

                Behavior on x {
                    id: glide

                    NumberAnimation { duration: Theme.normal; easing.type: Easing.OutCubic }
                }

                Repeater {
                    model: view.part.places

                    Item {
                        id: anchor

                        required property int index
                        required property var modelData

                        objectName: modelData.name
                        x: modelData.x * pages.width - width / 2
                        y: modelData.y * pages.height - height / 2
                        width: pages.width / 3 - 2 * Theme.gap
                        height: pages.height / 2 - 2 * Theme.gap
                        Component.onCompleted: view.part.fillAnchor(index, anchor)
                    }
                }
            }
        }
        EmptyNote {
            objectName: "list_empty"
            anchors.centerIn: parent
            visible: view.part.pageCount === 0
            iconName: "quick"
            title: Lang.text("more_games_empty")
        }
        Pager {
            objectName: "Btn_Panel"
            anchors {
                top: pages.bottom
                topMargin: Theme.space
                horizontalCenter: parent.horizontalCenter
            }
            visible: count > 1 && !view.part.closing
            page: view.part.page
            count: view.part.pageCount
            onBack: view.part.onPrePage()
            onForward: view.part.onNextPage()
        }
    }
}
