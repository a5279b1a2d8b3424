import QtQuick
import Velkora.Shell
import Velkora.Ui

// Rows that come from a server page by page. It asks for the next page whenever its end is in sight, and tells
// loading, empty and failed apart.
PlainList {
    id: list

    property int status: ListStatus.Loaded
    property bool hasMore
    property bool quiet                 // nothing shows until the first answer has come
    property alias empty: emptyNote     // empty.iconName, empty.title, empty.text

    readonly property bool endInSight: count > 0 && contentY + height >= originY + contentHeight - Theme.touch
    readonly property bool wantsMore: visible && hasMore && endInSight && status === ListStatus.Loaded

    signal moreWanted   // also the second try for a later page
    signal retried      // the second try for the first page

    function askIfWanted() {
        if (wantsMore)
            moreWanted()
    }
    function askAgainIfFailed() {
        if (hasMore && endInSight && status === ListStatus.Failed)
            moreWanted()
    }

    spacing: Theme.gap
    topMargin: Theme.tight
    bottomMargin: hasMore ? Theme.touch + Theme.space : Theme.wide
    boundsBehavior: Flickable.DragOverBounds

    // Later, when new rows have their places.
    onWantsMoreChanged: settled.restart()
    onCountChanged: settled.restart()
    onMovementEnded: askAgainIfFailed()

    Timer {
        id: settled

        interval: 0
        onTriggered: {
            list.forceLayout()
            list.askIfWanted()
        }
    }
    Item {
        parent: list.contentItem
        y: list.originY + list.contentHeight + Theme.tight
        width: list.width
        height: Theme.touch
        visible: list.count > 0 && list.hasMore

        BodyText {
            objectName: "more_loading"
            anchors.centerIn: parent
            visible: list.status === ListStatus.Loading
            text: Lang.text("load_more_data") + "..."
            color: Theme.grey
        }
        LinkButton {
            objectName: "more_btn"
            anchors.centerIn: parent
            visible: list.status === ListStatus.Failed
            text: Lang.text("try_again")
            onClicked: list.moreWanted()
        }
    }
    Item {
        anchors.fill: parent
        visible: list.count === 0 && (!list.quiet || list.status === ListStatus.Loaded)

        Spinner {
            objectName: "list_loading"
            anchors.centerIn: parent
            visible: list.status === ListStatus.Loading
        }
        EmptyNote {
            id: emptyNote

            objectName: "list_empty"
            anchors.centerIn: parent
            visible: list.status === ListStatus.Loaded
        }
        EmptyNote {
            objectName: "list_failed"
            anchors.centerIn: parent
            visible: list.status === ListStatus.Failed
            iconName: "warning"
            title: Lang.text("load_failed")
            action: Lang.text("try_again")
            onActed: list.retried()
        }
    }
}
