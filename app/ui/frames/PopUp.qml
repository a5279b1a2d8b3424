import QtQuick

// How a dialog's panel arrives: `PopUp on scale { }`.
SequentialAnimation {
    NumberAnimation { from: 0; to: 1.15; duration: Theme.slow / 2; easing.type: Easing.OutQuad }
    NumberAnimation { to: 0.95; duration: Theme.slow / 3; easing.type: Easing.InOutQuad }
    NumberAnimation { to: 1; duration: Theme.slow / 6 }
}
