import QtQuick
import Velkora.Ui

// A Part's `FetchedList`, between the page's margins.
PagedList {
    id: list

    required property FetchedList rows

    anchors.leftMargin: Theme.margin
    anchors.rightMargin: Theme.margin
    model: rows
    status: rows.status
    hasMore: rows.hasMore
    onMoreWanted: rows.askNext()
    onRetried: rows.askFirst()

    displaced: Transition {
        NumberAnimation { property: "y"; duration: Theme.normal; easing.type: Easing.OutCubic }
    }
}
