pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Rooms
import Velkora.Ui

// All options of a new room on one screen. The start button stands still below.
View {
    id: view

    required property CreateRoomPart part

    SlidingPage {
        title: Lang.text("lobby_title_roomcreate")
        backEnabled: !view.part.guided
        onBack: view.part.onCloseClick()

        Flickable {
            anchors {
                fill: parent
                bottomMargin: ending.height + Theme.margin
            }
            clip: true
            contentHeight: form.height + Theme.margin
            interactive: contentHeight > height

            ColumnLayout {
                id: form

                x: Theme.margin
                width: parent.width - 2 * Theme.margin
                spacing: Theme.space

                TextEntry {
                    objectName: "TextField_Name"
                    Layout.fillWidth: true
                    horizontalAlignment: Text.AlignHCenter
                    text: view.part.name
                    placeholderText: Lang.text("please_input_room_name")
                    limit: view.part.longestName
                    onTextEdited: view.part.name = text
                    onAccepted: view.forceActiveFocus()
                }
                RowGroup {
                    SliderRow {
                        objectName: "Panel_Bottom"
                        title: Lang.text("bottom")
                        option: view.part.stake
                    }
                    SliderRow {
                        objectName: "Panel_Time"
                        title: Lang.text("game_time")
                        option: view.part.duration
                    }
                }
                RowGroup {
                    StepperRow {
                        objectName: "Panel_Minimum"
                        text: Lang.text("buyin_miximum")
                        option: view.part.minBuyIn
                    }
                    StepperRow {
                        objectName: "Panel_Maximum"
                        text: Lang.text("buyin_maximum")
                        option: view.part.maxBuyIn
                    }
                    StepperRow {
                        objectName: "Panel_Round"
                        text: Lang.text("maximum_round")
                        option: view.part.roundLimit
                    }
                    ListRow {
                        text: Lang.text("is_use_gps_ip")
                        last: true

                        Toggle {
                            objectName: "Image_Gps"
                            checked: view.part.checksLocation
                            onToggled: view.part.onGpsChoiceClick()
                        }
                    }
                }
            }
        }
        RowLayout {
            id: ending

            anchors {
                left: parent.left
                right: parent.right
                bottom: parent.bottom
                margins: Theme.margin
            }
            spacing: Theme.space

            BalancePill {
                objectName: "text_takeoff_gold"
                Layout.minimumWidth: 148    // the button keeps its width, whatever the stake
                picture: "table/chip_1"
                coins: view.part.stake.value
            }
            MainButton {
                objectName: "start_now"
                Layout.fillWidth: true
                text: Lang.text("start_now")
                waiting: view.part.starting
                pressableWhileWaiting: true
                onClicked: view.part.onStartNormalClick()
            }
        }
    }
    GuideBubble {
        objectName: "name_tip"
        visible: view.part.guided
        x: view.width - width - Theme.margin
        y: Theme.insetTop + 100 - height
        widest: 236
        text: Lang.text("guide_tips_create_room_name")
    }

    component SliderRow: ColumnLayout {
        id: sliderRow

        required property RoomOption option
        property string title

        spacing: 0

        SectionTitle {
            Layout.topMargin: Theme.gap
            text: sliderRow.title
        }
        SlideBar {
            objectName: "slider"
            Layout.fillWidth: true
            Layout.leftMargin: Theme.wide
            Layout.rightMargin: Theme.wide
            live: false     // it chooses when the player lets go
            options: sliderRow.option.labels
            value: sliderRow.option.index
            onValueChanged: view.part.onSliderEvent(sliderRow.option, Math.round(value))
        }
    }
    component StepperRow: ListRow {
        id: stepperRow

        required property RoomOption option

        Stepper {
            options: stepperRow.option.labels
            index: stepperRow.option.index
            onStepped: index => view.part.onStepClick(stepperRow.option, index)
        }
    }
}
