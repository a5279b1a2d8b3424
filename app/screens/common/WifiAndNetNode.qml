import QtQuick
import Velkora.Common
import Velkora.Ui

// One line, in the upper right corner of the place that it is given.
View {
    id: view

    required property WifiAndNetPart part

    Row {
        anchors.right: parent.right
        spacing: Theme.tight

        Reading {
            objectName: "fps"
            visible: text
            rightPadding: Theme.tight
            text: view.part.fps
        }
        Sign { objectName: "img_timer"; name: "clock"; size: 26 }
        Reading { objectName: "time_txt"; rightPadding: Theme.tight; text: view.part.time }
        Sign { objectName: "battery_img"; name: "battery_" + view.part.batteryLevel; size: 36 }
        Sign { objectName: "wifi_img"; name: "signal_" + view.part.signalLevel; size: 28 }
        Reading {
            objectName: "delay_time"
            text: view.part.delay
            color: view.part.quality === WifiAndNetPart.Good ? Theme.green
                 : view.part.quality === WifiAndNetPart.Fair ? "#EEE36A" : Theme.rose
        }
    }

    component Reading: BodyText {
        height: 44
        color: Theme.grey
        font.pixelSize: Theme.textSmall
    }
    component Sign: Icon {
        y: (44 - size) / 2
        color: Theme.grey
    }
}
