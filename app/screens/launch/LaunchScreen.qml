import QtQuick
import Velkora.Ui

View {
    required property LaunchScreenPart part

    Ground { }
    Brand { }
}
