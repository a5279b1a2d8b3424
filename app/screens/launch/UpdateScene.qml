import QtQuick
import Velkora.Launch
import Velkora.Ui

View {
    required property UpdatePart part

    Ground { }
    Brand { }
}
