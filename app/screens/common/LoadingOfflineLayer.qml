import QtQuick
import Velkora.Common
import Velkora.Shell
import Velkora.Ui

View {
    required property LoadingOfflinePart part

    Busy { text: Lang.text("reconnecting") }
    Footprint { anchors.fill: parent }  // players tap on it until it goes
}
