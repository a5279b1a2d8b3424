import QtQuick
import Velkora.Common
import Velkora.Ui

View {
    required property LoadingOfflinePart part

    Busy { text: Lang.text("reconnecting") }
}
