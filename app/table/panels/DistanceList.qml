pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Table
import Velkora.Ui

// Rows of `words`, each with a `distance` or else as a warning, and perhaps with a `head`.
Rectangle {
    id: well

    property alias rows: list.model
    property bool loading

    Layout.fillWidth: true
    implicitHeight: 5.5 * 96
    radius: Theme.radius
    color: Theme.well

    ScrollList {
        id: list

        objectName: "distance_list"
        anchors.fill: parent
        anchors.margins: Theme.tight
        delegate: RowLayout {
            id: line

            required property int index
            required property var modelData
            readonly property bool located: modelData.distance !== undefined

            objectName: "distance_Panel" + (index + 1)
            x: Theme.gap
            width: list.width - 2 * Theme.gap
            height: 96
            spacing: Theme.gap

            HeadPicture {
                visible: line.modelData.head !== undefined
                size: 72
                address: line.modelData.head ?? ""
            }
            BodyText {
                objectName: "player_txt"
                Layout.fillWidth: true
                wrapMode: Text.Wrap
                maximumLineCount: 2
                text: line.modelData.words
                color: line.located ? Theme.ivory : Theme.rose
            }
            Icon {
                visible: !line.located
                name: "warning"
                color: Theme.rose
            }
            Column {
                visible: line.located

                BodyText {
                    anchors.right: parent.right
                    text: Lang.text("gps_distance")
                    color: Theme.grey
                    font.pixelSize: Theme.textSmall
                }
                BodyText {
                    objectName: "distance_txt"
                    anchors.right: parent.right
                    text: Lang.text("gps_metres", [Coins.text(line.modelData.distance ?? 0)])
                    font.bold: true
                }
            }
        }
    }
    Spinner {
        objectName: "distance_spinner"
        anchors.centerIn: parent
        visible: well.loading
    }
    EmptyNote {
        anchors.centerIn: parent
        width: parent.width - 2 * Theme.margin
        visible: !well.loading && list.count === 0
        iconName: "location"
        title: Lang.text("gps_none")
    }
}
