pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Table
import Velkora.Ui

// Rows of `words`, perhaps with a `head`. A `distance` that is `tooClose` stands out; a row without one is a mild warning.
Rounded {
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
        leftMargin: Theme.gap
        delegate: RowLayout {
            id: line

            required property int index
            required property var modelData
            readonly property bool located: modelData.distance !== undefined
            readonly property bool tooClose: modelData.tooClose ?? false
            readonly property color ink: tooClose ? Theme.rose : located ? Theme.ivory : Theme.grey

            objectName: "distance_Panel" + (index + 1)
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
                color: line.ink
                font.bold: line.tooClose
            }
            Icon {
                objectName: "warning_icon"
                visible: line.tooClose || !line.located
                name: "warning"
                color: line.ink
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
                    color: line.ink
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
