import QtQuick

// Which page is open, between the arrows that turn it.
Row {
    id: pager

    property int page               // from 1
    property int count
    property int lastPage: count    // the last that can be opened

    signal back
    signal forward

    IconButton {
        objectName: "btn_left"
        icon.name: "back"
        framed: true
        enabled: pager.page > 1
        onClicked: pager.back()
    }
    BodyText {
        objectName: "page_txt"
        width: 176
        height: Theme.touch
        horizontalAlignment: Text.AlignHCenter
        text: pager.page + "/" + pager.count
        font.pixelSize: Theme.textLarge
    }
    IconButton {
        objectName: "btn_right"
        icon.name: "back"
        turned: 180
        framed: true
        enabled: pager.page < pager.lastPage
        onClicked: pager.forward()
    }
}
