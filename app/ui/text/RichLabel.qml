import QtQuick
import Velkora.Ui

// Words with the three tags of RichTextMarkup in them. Give it a width; its height follows.
MarkupText {
    id: label

    color: Theme.ivory
    font.family: Theme.fontFor(text)
    font.pixelSize: 30
    textureSize: Theme.pixels(width, height)

    TapHandler {
        onTapped: point => {
            const link = label.linkAt(point.position.x, point.position.y)
            if (link)
                Qt.openUrlExternally(link)
        }
    }
}
