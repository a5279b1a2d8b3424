pragma Singleton
import QtQuick
import Velkora.Shell
import Velkora.Ui

// Colours, sizes and times of Velkora. A screen takes its values from here and has no numbers of its own
// where one of these fits.
QtObject {
    // Grounds, from the darkest up: the further up, the nearer to the player.
    readonly property color night: "#0A1F1A"        // behind everything; letters on gold buttons' shadows
    readonly property color felt: "#0F3D2E"         // the cloth
    readonly property color feltLight: "#1B5E45"    // the cloth where the lamp falls on it
    readonly property color surface: "#13392D"      // panels and dialogs
    readonly property color raised: "#1C4A3B"       // rows, plain buttons, chosen things on a panel
    readonly property color well: "#0B2A21"         // text entries, tracks: cut into a panel
    readonly property color line: "#2B5A49"         // hairlines and outlines, 2 units wide
    readonly property color shade: "#B304100C"      // over the screen behind a dialog

    // Letters and marks. Each has a contrast of 4.5 or more on night, felt, surface, raised and well.
    readonly property color ivory: "#F4EEDC"        // what is read
    readonly property color grey: "#B8C6BE"         // what is secondary
    readonly property color gold: "#E3B341"         // the one main action; money won
    readonly property color rose: "#FF9A90"         // loss and danger as letters

    // Filled marks
    readonly property color goldLight: "#F3D27A"
    readonly property color goldDeep: "#B98522"
    readonly property color goldInk: "#2A1D05"      // letters on gold
    readonly property color red: "#C93C3C"          // danger as a filled shape, white or ivory letters on it
    readonly property color green: "#5FC28D"        // online, ready

    // Playing cards
    readonly property color card: "#FBF7EA"
    readonly property color cardRed: "#C4302B"
    readonly property color cardInk: "#1B2320"

    // Type
    readonly property int textTitle: 44
    readonly property int textLarge: 34
    readonly property int textBody: 28
    readonly property int textSmall: 22

    // Each script's own font comes first.
    function isDevanagari(text: string): bool { return /[\u0900-\u097F]/.test(text) }
    function fontFor(text: string): string {
        return isDevanagari(text) ? "Noto Sans Devanagari" : /[\u0B80-\u0BFF]/.test(text) ? "Noto Sans Tamil" : "Noto Sans"
    }

    // Space
    readonly property int tight: 8
    readonly property int gap: 16
    readonly property int space: 24
    readonly property int margin: 32                // from the screen's edges, and inside panels
    readonly property int wide: 48
    readonly property int touch: 88                 // nothing to press is smaller

    readonly property real pixel: Screenful.pixel   // the display's pixels for one unit: drawn pictures stay sharp
    readonly property int insetTop: Screenful.insetTop  // kept free for the phone's camera and gesture bar
    readonly property int insetBottom: Screenful.insetBottom

    // Corners
    readonly property int radiusSmall: 12
    readonly property int radius: 20
    readonly property int radiusLarge: 32

    // Times in milliseconds, mostly with Easing.OutCubic. Tests set the factor to 0.
    readonly property real factor: Screenful.motion
    readonly property int quick: 150 * factor       // pressed, switched
    readonly property int normal: 220 * factor      // pages, rows
    readonly property int slow: 300 * factor        // dialogs, cards, chips, heads

    // The size to draw a picture in, so that it is sharp
    function pixels(width: real, height: real): var { return Qt.size(Math.round(width * pixel), Math.round(height * pixel)) }

    // Where the pictures lie, the one place that says so
    function picture(file: string): url { return PictureFolder.url(file) }
}
