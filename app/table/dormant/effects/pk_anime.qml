pragma ComponentBehavior: Bound
import QtQuick
import Velkora.Table
import Velkora.Ui

// Two panels wind up and collide, and the loser's is knocked back.
View {
    id: view

    required property VersusPart part
    readonly property int sinceImpact: part.animation.frame - (part.animation.frame > 100 ? 152 : 33)

    Item {
        anchors.centerIn: parent

        Sparks {
            objectName: "pengzhuang"
            age: view.sinceImpact
            reach: 340 // out from behind the band
        }
        VersusBand { objectName: "bg_bone" }
        Node {
            objectName: "player1_card"

            VersusPanel { part: view.part; number: 1 }
        }
        Node {
            objectName: "player2_card"

            VersusPanel { part: view.part; number: 2 }
        }
        Node {
            objectName: "vsword"

            VersusWord { }
        }
        FloorShadow {
            objectName: "vs_shadow"
            rest: Qt.point(0, -90)
        }
        Node {
            objectName: "light_line"
            rest: Qt.point(0, 28.9627)

            EffectPicture { effect: "streak"; width: 480; height: 80; anchors.horizontalCenterOffset: 49.2057 }
        }
        FloorShadow { objectName: "shadow_player1" }
        FloorShadow { objectName: "shadow_player2" }
        Sparks {
            objectName: "lizipk"
            age: view.sinceImpact
            reach: 160
        }
    }

    component Node: TimelineNode {
        timeline: view.part.animation
    }
    component FloorShadow: TimelineNode {
        timeline: view.part.animation
        rest: Qt.point(0, -100)

        EffectPicture { effect: "shadow"; width: 130; height: 28 }
    }
}
