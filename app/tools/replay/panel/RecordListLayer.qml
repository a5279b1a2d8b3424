pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts
import Velkora.Tools
import Velkora.Ui

View {
    id: view

    required property RecordListPart part

    readonly property var kinds: part.kinds

    DialogFrame {
        title: view.part.title
        onClosed: view.part.onCloseClick()
        onPressedBeside: view.part.onPressedBeside()

        RowLayout {
            visible: view.part.offersAll
            spacing: Theme.gap

            TouchText {
                objectName: "loop_all_btn"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                text: Lang.text("test_loop_all")
                onClicked: view.part.onPlayAllClick(true)
            }
            TouchText {
                objectName: "play_all_btn"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                text: Lang.text("test_play_all")
                onClicked: view.part.onPlayAllClick(false)
            }
        }
        ScrollList {
            id: list

            Layout.fillWidth: true
            Layout.preferredHeight: (view.part.offersAll ? 7.5 : 8.5) * Theme.touch
            model: view.part.names

            delegate: Rectangle {
                id: row

                required property int index
                required property string modelData
                readonly property int kind: view.kinds[index]

                objectName: "row" + index
                width: list.width
                height: Theme.touch
                color: index % 2 ? "transparent" : Theme.well

                MouseArea {
                    anchors.fill: parent
                    enabled: row.kind === RecordListPart.Folder
                    onClicked: view.part.onFolderClick(row.index)
                }
                RowLayout {
                    anchors {
                        fill: parent
                        leftMargin: Theme.gap
                        rightMargin: Theme.tight
                    }
                    spacing: Theme.tight

                    FittedText { objectName: "name"; Layout.fillWidth: true; maximumLineCount: 1; text: row.modelData }
                    Icon { visible: row.kind === RecordListPart.Folder; name: "arrow"; color: Theme.grey }
                    TouchText {
                        objectName: "download_btn"
                        visible: row.kind === RecordListPart.Remote || row.kind === RecordListPart.Downloading
                        text: Lang.text(row.kind === RecordListPart.Remote ? "test_download" : "test_downloading")
                        onClicked: view.part.onDownloadClick(row.index)
                    }
                    TouchText {
                        objectName: "loop_btn"
                        visible: row.kind === RecordListPart.Playable
                        text: Lang.text("test_loop")
                        onClicked: view.part.onPlayClick(row.index, true)
                    }
                    TouchText {
                        objectName: "play_btn"
                        visible: row.kind === RecordListPart.Playable
                        text: Lang.text("test_play")
                        onClicked: view.part.onPlayClick(row.index, false)
                    }
                }
            }

            EmptyNote {
                parent: list
                anchors.centerIn: parent
                visible: list.count === 0
                iconName: "records"
                title: Lang.text(view.part.local ? "test_no_local_files" : "test_query_empty")
            }
        }
    }
}
