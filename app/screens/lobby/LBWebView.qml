import QtQuick
import QtWebEngine
import Velkora.Lobby

// The only file that imports the web engine, which is large and may not be installed: load it by its address only.
WebEngineView {
    id: web

    required property LBWebViewPart part

    objectName: "web_view"
    url: part.address

    // As on a phone, a page that was made for a wider screen shows whole.
    onLoadingChanged: loading => {
        if (loading.status === WebEngineView.LoadStartedStatus)
            zoomFactor = 1
        else if (loading.status === WebEngineView.LoadSucceededStatus)
            runJavaScript("document.documentElement.clientWidth / document.documentElement.scrollWidth",
                          fit => zoomFactor = Math.max(0.25, fit))
    }

    // Once touched, the page keeps all keys to itself.
    Shortcut {
        sequences: ["Esc", "Back"]
        enabled: web.activeFocus
        autoRepeat: false
        onActivated: web.part.onBackClick()
    }
}
