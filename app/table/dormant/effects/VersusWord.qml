import QtQuick
import Velkora.Ui

// What stands between the two players.
BodyText {
    anchors.centerIn: parent
    text: Lang.text("versus")
    font.pixelSize: 88
    font.bold: true
    font.italic: true
    style: Text.Outline
    styleColor: Theme.night
}
