import QtQuick
import Velkora.Table
import Velkora.Ui

// How far the others are from the player himself.
View {
    id: view

    required property GpsSelfPart part

    DialogFrame {
        title: Lang.text("gps_check")
        onClosed: view.part.CloseClick()

        DistanceList {
            implicitHeight: 648 // so that this dialog covers the one it came from
            rows: view.part.rows
        }
    }
}
