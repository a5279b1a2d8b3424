pragma ComponentBehavior: Bound
import QtQuick
import Velkora.Table
import Velkora.Ui

// The turn notice and the win words. They take no touches.
View {
    id: view

    required property CardEffectsPart part

    Item {
        objectName: "myturn_act"
        x: view.width / 2
        y: view.height / 2 - 100

        Node {
            objectName: "pic_myturn_bg"
            rest: Qt.point(0, -25)

            EffectPicture { effect: "glow"; width: 680; height: 280 }
        }
        Node {
            objectName: "words_myturn"

            Word { text: Lang.text("your_turn") }
        }
    }

    // From the lower left corner. The words and their sparks lie beside the screen until this is moved.
    Item {
        objectName: "so_origin"
        y: view.height

        Node {
            objectName: "so_total"
            rest: Qt.point(-267.984, 790.016)

            Repeater {
                model: 4

                Node {
                    id: winWord

                    required property int index

                    objectName: "so_words" + (index + 1)

                    Rounded {
                        anchors.centerIn: parent
                        width: 86
                        height: 112
                        radius: Theme.radiusSmall
                        color: Theme.night
                        border.width: 2
                        border.color: Theme.goldDeep
                    }
                    Word {
                        width: 76
                        text: Lang.text("win_words." + (winWord.index + 1))
                        color: Theme.gold
                    }
                }
            }
        }
        Node {
            objectName: "so_particle"
            rest: Qt.point(0, 789)

            Sparks {
                age: view.part.animation.frame - 90
                count: 24
                interval: 1.5
                reach: 76
            }
        }
    }

    component Node: TimelineNode {
        timeline: view.part.animation
    }
    component Word: FittedText {
        anchors.centerIn: parent
        width: 560
        horizontalAlignment: Text.AlignHCenter
        font.pixelSize: 72
        font.bold: true
        style: Text.Outline
        styleColor: Theme.night
    }
}
