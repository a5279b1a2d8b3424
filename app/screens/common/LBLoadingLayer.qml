import QtQuick
import Velkora.Common
import Velkora.Ui

// Most answers come before there is anything to see, so the veil is only built when it is needed.
View {
    id: view

    required property LBLoadingPart part

    Loader {
        anchors.fill: parent
        active: view.part.veiled
        sourceComponent: Busy { objectName: "veil" }
    }
}
