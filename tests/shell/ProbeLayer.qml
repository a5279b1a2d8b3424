import QtQuick
import Velkora.Probe
import Velkora.Shell

View {
    id: view

    required property ProbePart part

    MouseArea {
        objectName: "button"
        width: 200
        height: 200
        onClicked: view.part.onProbeClick()
    }
    Placeholder {
        objectName: "slot"
        y: 400
        width: 300
        height: 300
    }
}
