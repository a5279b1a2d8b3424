pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Rooms
import Velkora.Ui

View {
    id: view

    required property WatchTableFilterPart part

    SlidingPage {
        title: Lang.text("paiju_shaixuan")
        onBack: view.part.onCloseClick()
        tools: LinkButton {
            objectName: "clear_btn"
            rightPadding: Theme.gap
            text: Lang.text("clear")
            onClicked: view.part.onClearClick()
        }

        ColumnLayout {
            x: Theme.margin
            width: parent.width - 2 * Theme.margin
            spacing: Theme.space

            Section {
                objectName: "stakes"
                title: Lang.text("bottom")
                options: view.part.stakes
                chosen: view.part.chosenStakes
                onTouched: position => view.part.onStakeClick(position)
            }
            Section {
                objectName: "seats"
                title: Lang.text("players")
                options: view.part.seatRanges
                chosen: [view.part.chosenSeats]
                onTouched: position => view.part.onSeatsClick(position)
            }
            Section {
                objectName: "time"
                title: Lang.text("rest_time")
                options: view.part.timeRanges
                chosen: [view.part.chosenTime]
                onTouched: position => view.part.onTimeClick(position)
            }
        }
        MainButton {
            objectName: "btn_sure"
            anchors {
                left: parent.left
                right: parent.right
                bottom: parent.bottom
                margins: Theme.margin
            }
            text: Lang.text("ok")
            onClicked: view.part.onSubmitClick()
        }
    }

    component Section: RowGroup {
        id: section

        property string title
        property var options
        property var chosen     // positions, from 1

        signal touched(int position)

        SectionTitle {
            Layout.topMargin: Theme.gap
            text: section.title
        }
        RowLayout {
            Layout.margins: Theme.space
            Layout.topMargin: Theme.tight
            Layout.bottomMargin: Theme.tight
            spacing: Theme.gap

            Repeater {
                model: section.options

                OptionCell {
                    required property int index
                    required property string modelData

                    objectName: "cell_" + (index + 1)
                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    text: modelData
                    checked: section.chosen.includes(index + 1)
                    onClicked: section.touched(index + 1)
                }
            }
        }
    }
}
