pragma ComponentBehavior: Bound
import QtQuick
import Velkora.Table
import Velkora.Ui

// The compare overlay: two panels fly in, and the loser's is masked.
View {
    id: view

    required property VersusPart part

    visible: part.animation.playing

    Rectangle {
        anchors.fill: parent
        color: "#4D000000"
    }
    VersusBand { objectName: "pk_bg" }

    // From the band's lower left corner
    Item {
        y: view.height / 2 + 206

        Node {
            objectName: "vs"
            rest: Qt.point(360, 206)

            VersusWord { objectName: "vs_word" }
            EffectPicture { effect: "shadow"; width: 130; height: 28; anchors.verticalCenterOffset: 90 }
            Node {
                objectName: "light_line"

                EffectPicture { effect: "streak"; width: 480; height: 80; anchors.horizontalCenterOffset: 48 }
            }
        }
        Side {
            number: 1
            title: "winner" // a lose title all the same
        }
        Side {
            number: 2
            title: "loser"
        }
    }

    component Node: TimelineNode {
        timeline: view.part.animation
    }
    component Side: TimelineNode {
        id: side

        property int number: 1
        property string title

        objectName: "playerhd" + number
        timeline: view.part.animation
        rest: Qt.point(0, 206)

        EffectPicture { effect: "shadow"; width: 156; height: 21; opacity: 0.75; anchors.verticalCenterOffset: 112 }
        VersusPanel {
            part: view.part
            number: side.number
        }
        TimelineNode {
            objectName: "mask_p" + side.number
            timeline: side.timeline

            Rounded {
                anchors.centerIn: parent
                width: 128
                height: 188
                radius: 16
                color: Theme.shade
            }
        }
        TimelineNode {
            objectName: side.title
            timeline: side.timeline

            Rounded {
                anchors.centerIn: parent
                width: 170
                height: 60
                radius: Theme.radiusSmall
                color: Theme.red

                FittedText {
                    anchors.centerIn: parent
                    width: parent.width - Theme.space
                    horizontalAlignment: Text.AlignHCenter
                    text: Lang.text("lose_text")
                    font.pixelSize: Theme.textLarge
                    font.bold: true
                }
            }
        }
    }
}
