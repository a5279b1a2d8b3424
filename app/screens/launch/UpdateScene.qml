import QtQuick
import QtQuick.Layouts
import Velkora.Launch
import Velkora.Ui

View {
    id: view

    required property UpdatePart part

    Ground { }
    Brand { }
    MouseArea {
        objectName: "bg"
        anchors.fill: parent
        onClicked: view.part.ClickUpdateInfo()
    }
    ColumnLayout {
        anchors {
            left: parent.left
            right: parent.right
            bottom: parent.bottom
            margins: Theme.margin
            bottomMargin: 2 * Theme.wide + Theme.insetBottom
        }
        spacing: Theme.space

        BodyText {
            objectName: "update_message"
            Layout.fillWidth: true
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            text: view.part.message
            color: view.part.failed ? Theme.rose : Theme.ivory
        }
        Rounded {
            Layout.fillWidth: true
            implicitHeight: Theme.gap
            visible: view.part.updating
            radius: height / 2
            color: Theme.line

            Rounded {
                width: parent.width * view.part.percent / 100
                height: parent.height
                radius: parent.radius
                color: Theme.green

                Behavior on width { NumberAnimation { duration: Theme.quick; easing.type: Easing.OutCubic } }
            }
        }
        BodyText {
            objectName: "update_info"
            Layout.alignment: Qt.AlignHCenter
            visible: view.part.updating
            text: view.part.percent + "%"
            font.pixelSize: Theme.textLarge
            font.bold: true
        }
        MainButton {
            objectName: "retry_btn"
            Layout.fillWidth: true
            visible: view.part.failed
            text: Lang.text("try_again")
            onClicked: view.part.ClickUpdateInfo()
        }
    }
    Loader {
        anchors.fill: parent
        visible: false
        asynchronous: true
        source: "Rehearsal.qml" // by address, so that loading this scene doesn't wait for all that it uses
    }
}
