import QtQuick
import Velkora.Ui

// One advert. The house's own stands in until the picture has arrived, and stays if it fails.
Item {
    id: slide

    property alias address: picture.address

    Panel {
        objectName: "ad_normal"
        anchors.fill: parent
        visible: !picture.ready
        raised: true

        Column {
            anchors.centerIn: parent
            spacing: Theme.margin

            Picture {
                anchors.horizontalCenter: parent.horizontalCenter
                width: 240
                height: 240
                name: "emblem"
            }
            Picture {
                anchors.horizontalCenter: parent.horizontalCenter
                width: 424
                height: 60
                name: "wordmark"
            }
            BodyText {
                anchors.horizontalCenter: parent.horizontalCenter
                width: 424
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.Wrap
                text: Lang.text("advert_default")
                color: Theme.grey
            }
        }
    }
    WebPicture {
        id: picture

        objectName: "Ad_Image"
        anchors.fill: parent
        visible: ready
        radius: Theme.radiusLarge

        Rounded {
            anchors.fill: parent
            radius: picture.radius
            color: "transparent"
            border.width: 2
            border.color: Theme.line
        }
    }
}
