pragma ComponentBehavior: Bound
import QtQuick

// The cards of a hand that is over, each half over the one before.
Row {
    id: row

    property var codes: []
    property real cardWidth: 92

    objectName: "card_node"
    spacing: -0.45 * cardWidth

    Repeater {
        model: row.codes

        PlayingCard {
            required property int modelData

            width: row.cardWidth
            code: modelData
        }
    }
}
