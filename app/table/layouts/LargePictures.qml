import QtQuick
import Velkora.Ui

// Never shown. It holds the pictures that take longest to draw, in the sizes that the table asks for, so that the table
// finds them ready.
Item {
    Image { asynchronous: true; source: Theme.picture("table/felt.jpg") }
    Picture { asynchronous: true; width: 720; height: 520; name: "table/dock" }
    Picture { asynchronous: true; width: 720; height: 520; name: "table/dock_turn" }
    Picture { asynchronous: true; width: 720; height: 720; name: "table/glow" }
    Picture { asynchronous: true; width: 130; height: width * 137 / 102; name: "table/deck" }
    Picture { asynchronous: true; width: 72; height: width * 127 / 96; name: PictureFolder.card(0) }
    Picture { asynchronous: true; width: 96; height: width * 66 / 116; name: "table/pile_small" }
    Picture { asynchronous: true; width: 116; height: width * 106 / 178; name: "table/pile_large" }
    Picture { asynchronous: true; width: 176; height: width * 106 / 178; name: "table/pile_large" }
}
