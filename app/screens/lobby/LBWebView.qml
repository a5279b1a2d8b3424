import QtQuick
import QtWebEngine
import Velkora.Lobby

// The only file that imports the web engine, which is large and may not be installed: load it by its address only.
WebEngineView {
    id: web

    required property LBWebViewPart part

    objectName: "web_view"
    url: part.address

    // Once touched, the page keeps all keys to itself.
    Shortcut {
        sequences: ["Esc", "Back"]
        enabled: web.activeFocus
        autoRepeat: false
        onActivated: web.part.onBackClick()
    }
}
