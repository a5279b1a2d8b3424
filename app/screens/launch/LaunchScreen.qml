import QtQuick
import Velkora.Launch
import Velkora.Ui

View {
    required property LaunchScreenPart part

    Ground { }
    Brand { }
}
