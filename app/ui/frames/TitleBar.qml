import QtQuick
import QtQuick.Layouts

// Title, way back, and up to two buttons of your own at the end.
Item {
    id: bar

    property string title
    property bool canGoBack: true
    property bool backEnabled: true
    default property alias end: ending.data

    signal back

    width: parent.width
    height: 112 + Theme.insetTop

    IconButton {
        id: arrow

        objectName: "back_btn"
        anchors {
            left: parent.left
            leftMargin: Theme.tight
            bottom: parent.bottom
            bottomMargin: 12
        }
        visible: bar.canGoBack
        enabled: bar.backEnabled
        icon.name: "back"
        onClicked: bar.back()
    }
    BodyText {
        anchors {
            left: bar.canGoBack ? arrow.right : parent.left
            leftMargin: bar.canGoBack ? Theme.tight : Theme.margin
            right: ending.left
            rightMargin: Theme.gap
            verticalCenter: arrow.verticalCenter
        }
        text: bar.title
        font.pixelSize: Theme.textTitle
        font.bold: true
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: Theme.textBody
    }
    RowLayout {
        id: ending

        anchors {
            right: parent.right
            rightMargin: Theme.gap
            verticalCenter: arrow.verticalCenter
        }
        spacing: 0
    }
}
