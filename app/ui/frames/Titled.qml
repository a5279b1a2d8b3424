import QtQuick

// A row of a list. The first of a group has the group's title over it.
Column {
    id: titled

    property string title

    width: ListView.view?.width ?? 0

    SectionTitle {
        objectName: "section"
        width: titled.width
        height: 56
        visible: text
        text: titled.title
    }
}
