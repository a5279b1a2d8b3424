import QtQuick
import QtQuick.Layouts
import Velkora.Table
import Velkora.Ui

// Who sits there, and how often he wins.
View {
    id: view

    required property SmallUserInfoPart part

    DialogFrame {
        closable: true
        onClosed: view.part.CloseClick()
        onPressedBeside: view.part.CloseClick()

        HeadPicture {
            Layout.alignment: Qt.AlignHCenter
            size: 200
            address: view.part.headImgUrl
        }
        BodyText {
            objectName: "name"
            Layout.fillWidth: true
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            maximumLineCount: 3
            text: view.part.name
            font.pixelSize: text.length > 20 ? Theme.textLarge : Theme.textTitle
            font.bold: true
        }
        RowLayout {
            spacing: Theme.gap

            Rate { objectName: "week_win_value"; name: Lang.text("week_win"); text: view.part.sevenRate }
            Rate { objectName: "career_win_value"; name: Lang.text("career_win"); text: view.part.careerRate }
        }
    }

    component Rate: Rounded {
        property alias name: name.text
        property alias text: value.text

        Layout.fillWidth: true
        Layout.preferredWidth: 1
        implicitHeight: 136
        radius: Theme.radius
        color: Theme.well

        FittedText {
            id: name

            y: Theme.gap
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            color: Theme.grey
            font.pixelSize: Theme.textSmall
        }
        FittedText {
            id: value

            y: 56
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            font.pixelSize: Theme.textTitle
            font.bold: true
        }
    }
}
