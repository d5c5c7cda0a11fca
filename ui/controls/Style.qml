pragma Singleton
import QtQuick

// Every colour, size and time of the interface. Lengths are units of a 1920 x 1080 screen.
QtObject {
    // grounds
    readonly property color marble: "#f4f0e8"
    readonly property color parchment: "#f1e5cb"
    readonly property color dusk: "#2b1722"
    readonly property color paper: "#fff9ec"      // cards and fields that lie on them …
    readonly property color paperLit: "#fffdf8"   // … beneath the pointer …
    readonly property color paperDown: "#e5d3ae"  // … and pressed
    // metal
    readonly property color bronzeLight: "#ecd39c"
    readonly property color bronze: "#ad8348"
    readonly property color bronzeDark: "#5b3e20"
    // dyes
    readonly property color tyrian: "#72204f"
    readonly property color laurel: "#5c7440"
    readonly property color clay: "#a5432a"
    readonly property color stone: "#dfd3bd"
    readonly property color spent: "#c3b7a3"   // disabled
    // writing
    readonly property color ink: "#2e1b18"
    readonly property color inkSoft: "#705849"
    readonly property color inkSpent: "#8b7b69"   // on what is disabled
    readonly property color ivory: "#fbf3e1"
    readonly property color gold: "#f0cf86"
    readonly property color leaf: "#49602f"    // what is enough, what will be more

    property real unit: 1     // in logical pixels; the stage knows
    property real density: 1  // in pixels of the screen
    readonly property real hair: Math.max(1, 1 / density)  // the thinnest line that is seen in every place
    // Icons are drawn at twice the pixels they cover, in steps, so that a changing window doesn't draw them all anew.
    readonly property real grain: density > 1.5 ? 4 : density > 0.6 ? 2 : 1

    // The same in finer steps, for pictures within texts.
    readonly property real sharpness: Math.ceil(density * 4) / 4

    property Item overlay  // above all panels; the stage knows
    property var canvases  // all panels
    // Switched off, because the guide points at something else: then it looks so.
    function isHeld(control) { return !!canvases && !canvases.interactable && canvases.holdsBack(control) }
    property bool hints: true  // the player's choice
    property bool awake: true  // somebody has touched the game within the last minute; else nothing moves by itself

    // Headings, in capitals. The engraved face knows Latin letters of the west alone; the others have a display cut.
    readonly property string carved: /^(pl|ru|tr)/.test(Qt.uiLanguage) ? displayFont.name : carvedFont.name
    readonly property string written: writtenFont.name  // all else; its figures stand on one line

    readonly property int display: 64
    readonly property int heading: 38
    readonly property int title: 30
    readonly property int body: 27
    readonly property int small: 23

    readonly property int gap: 12   // within a group; groups stand 24 apart, panels keep 36 inside
    readonly property int touch: 72 // the least height of anything to tap
    readonly property int quick: 120 // milliseconds

    readonly property FontLoader carvedFont: FontLoader { source: "qrc:/fonts/Quattrocento-Regular.otf" }
    readonly property FontLoader displayFont: FontLoader { source: "qrc:/fonts/LinLibertine_DR.otf" }
    readonly property FontLoader writtenFont: FontLoader { source: "qrc:/fonts/LinLibertine_R.otf" }
    readonly property list<FontLoader> faces: [
        FontLoader { source: "qrc:/fonts/LinLibertine_RZ.otf" },
        FontLoader { source: "qrc:/fonts/LinLibertine_RB.otf" },
        FontLoader { source: "qrc:/fonts/LinLibertine_RI.otf" }
    ]
}
