import QtQuick
import Velkora.Launch
import Velkora.Ui

View {
    required property UpdatePart part

    Ground { }
    Brand { }
    Loader {
        anchors.fill: parent
        visible: false
        asynchronous: true
        sourceComponent: Rehearsal { }
    }
}
