import QtQuick
import Velkora.Lobby
import Velkora.Ui

View {
    id: view

    required property MyProfilePart part

    SlidingPage {
        title: Lang.text("my_profile")
        onBack: view.part.onCloseClick()

        RowGroup {
            anchors {
                left: parent.left
                right: parent.right
                top: parent.top
                margins: Theme.margin
            }

            ListRow {
                implicitHeight: 168
                text: Lang.text("profile_photo")

                HeadPicture {
                    objectName: "Image_Head"
                    size: 120
                    address: view.part.photo
                }
            }
            ListRow {
                objectName: "Panel_Name"
                text: Lang.text("name")
                value: view.part.shortName
            }
            ListRow {
                objectName: "Panel_ID"
                text: "ID"      // in every language
                value: view.part.uid
                last: true
            }
        }
    }
}
