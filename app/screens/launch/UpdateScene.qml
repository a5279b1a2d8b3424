import QtQuick
import Velkora.Ui

View {
    required property UpdatePart part

    Ground { }
    Brand { }
}
