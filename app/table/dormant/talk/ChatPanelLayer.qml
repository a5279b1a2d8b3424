pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Velkora.Table
import Velkora.Ui

// Low on the screen, with the table in the light. The line to type comes first, clear of a phone's keyboard.
View {
    id: view

    required property ChatPanelPart part

    MouseArea {
        objectName: "mask_layer"
        anchors.fill: parent
        onClicked: view.part.MaskClick()
    }
    DialogFrame {
        visible: view.part.facesShown || view.part.textShown
        low: true
        lift: Theme.gap // over all of the table's lower edge, not half of it
        onPressedBeside: view.part.MaskClick()

        RowLayout {
            objectName: "sz_bg"
            visible: view.part.textShown
            spacing: Theme.gap

            TextEntry {
                objectName: "input_feild"
                Layout.fillWidth: true
                text: view.part.typed
                onTextEdited: view.part.typed = text
                onAccepted: view.part.SendClick()
            }
            MainButton {
                objectName: "send_btn"
                implicitWidth: 184
                implicitHeight: Theme.touch
                leftPadding: Theme.gap
                rightPadding: Theme.gap
                text: Lang.text("send")
                onClicked: {
                    view.forceActiveFocus() // the field takes in a word that is still being composed
                    view.part.SendClick()
                }
            }
        }
        ColumnLayout {
            objectName: "text_list"
            visible: view.part.textShown && view.part.phrasesShown
            spacing: 0

            Repeater {
                model: view.part.phrases

                ListRow {
                    required property int index
                    required property string modelData

                    objectName: "quick_txt" + index
                    implicitHeight: Theme.touch
                    pressable: true
                    last: index === view.part.phrases.length - 1
                    text: modelData
                    onClicked: view.part.PhraseClick(index)
                }
            }
        }
        Grid {
            objectName: "img_face_main_bg"
            visible: view.part.facesShown
            Layout.alignment: Qt.AlignHCenter
            columns: 5

            Repeater {
                model: 20

                T.AbstractButton {
                    id: button

                    required property int index

                    objectName: "face" + index
                    width: 116
                    height: 112
                    onClicked: view.part.FaceClick(index)

                    background: Rounded {
                        radius: Theme.radius
                        color: button.down ? Theme.well : "transparent"
                    }
                    Emoji {
                        anchors.centerIn: parent
                        number: button.index
                    }
                }
            }
        }
    }
}
