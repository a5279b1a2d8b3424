pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Common
import Velkora.Ui

// Each language is named in its own script. At the launch the chooser stands low, under the emblem.
View {
    id: view

    required property LangChoicePart part

    DialogFrame {
        title: Lang.text("language")
        low: view.part.isLaunch
        closable: !view.part.isLaunch
        onClosed: view.part.onCloseClick()

        Repeater {
            model: view.part.names

            PickRow {
                required property int index
                required property string modelData

                objectName: "lang_" + index
                text: modelData
                checked: index === view.part.chosen
                onClicked: view.part.choiceCell(index)
            }
        }
        MainButton {
            objectName: "Button_Enter"
            Layout.fillWidth: true
            Layout.topMargin: Theme.gap
            text: Lang.text("enter")
            onClicked: view.part.onEnterClick()
        }
    }
}
