import QtQuick
import Velkora.Ui

// Never shown. The first control of a kind and the first words in a font are slow to build, so the update screen
// builds one of each that the lobby uses while it waits.
Item {
    TitleBar { title: Lang.text("quick_game") }
    MainButton {
        icon.name: "plus"
        text: Lang.text("create_room")
        note: Lang.text("create_room_note")
    }
    PlainButton { text: Lang.text("enter_pin") }
    PageBar {
        pages: [
            { icon: "watch", text: Lang.text("watch") },
            { icon: "clubs", text: Lang.text("club") },
            { icon: "quick", text: Lang.text("play") },
            { icon: "career", text: Lang.text("career") },
            { icon: "more", text: Lang.text("more") }
        ]
    }
    IconButton { icon.name: "plus"; framed: true }
    PagedList { empty.iconName: "clubs"; empty.title: Lang.text("club_no_join_club"); empty.action: Lang.text("club_join") }
    PanelButton {
        ClubIcon { implicitWidth: 112; implicitHeight: 112 }
        Caption {
            text: Lang.text("club")
            note: Lang.text("club_join")

            Fact { iconName: "players"; text: "1" }
        }
    }
}
