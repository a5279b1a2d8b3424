import QtQuick
import Velkora.Lobby
import Velkora.Ui

View {
    id: view

    required property PlatformLobbyPart part
    readonly property var tabs: [
        { name: "btn_watch", icon: "watch", text: Lang.text("watch") },
        { name: "btn_club", icon: "clubs", text: Lang.text("club"), night: true },
        { name: "btn_main", icon: "quick", text: Lang.text("play") },
        { name: "btn_career", icon: "career", text: Lang.text("career") },
        { name: "btn_more", icon: "more", text: Lang.text("more") }
    ]
    readonly property var tab: tabs[bar.page]

    Ground {
        objectName: night ? "bg_0" : "bg"
        night: view.tab.night ?? false
    }
    Placeholder {
        objectName: "main_panel"
        anchors {
            fill: parent
            topMargin: news.height
            bottomMargin: bar.height
        }
    }
    Placeholder {
        id: news

        objectName: "broadcast_node"
        y: Theme.insetTop
        width: parent.width
        height: view.part.newsShown ? 56 : 0

        Behavior on height { NumberAnimation { duration: Theme.normal; easing.type: Easing.OutCubic } }
    }
    PageBar {
        id: bar

        objectName: "page_panel"
        page: view.part.page - 1
        pages: view.tabs
        onChosen: page => view.part.onMuneClick(page + 1)
    }
}
