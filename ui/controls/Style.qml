pragma Singleton
import QtQuick

// Common colours, sizes and durations. Lengths are in units of a 1920 x 1080 screen. ui/Colours.h repeats some of the
// colours for C++.
QtObject {
    // Backgrounds
    readonly property color parchment: "#f1e5cb"
    readonly property color dusk: "#2b1722"
    readonly property color paper: "#fff9ec"  // cards
    readonly property color field: "#f6ecd8"  // fields of forms
    readonly property color paperLit: "#fffdf8"  // cards below the pointer
    readonly property color paperDown: "#e5d3ae"  // pressed cards
    readonly property color paperLocked: "#d9cdb6"  // cards and goods that can't be used yet
    // Metal
    readonly property color bronzeLight: "#ecd39c"
    readonly property color bronze: "#ad8348"
    readonly property color bronzeDark: "#5b3e20"
    // Main colours
    readonly property color tyrian: "#72204f"
    readonly property color laurel: "#5c7440"
    readonly property color clay: "#a5432a"
    readonly property color clayLight: "#ff9d80"  // on dark backgrounds
    readonly property color stone: "#dfd3bd"
    readonly property color disabled: "#c3b7a3"
    readonly property color news: "#009100"  // bubbles and pips
    readonly property color urgent: "#b40000"  // those that can't wait
    readonly property color veil: "#1a0a10"  // over what lies behind a panel
    readonly property color plaque: Qt.alpha(dusk, 0.85)  // behind light texts on a map or a picture
    readonly property color groove: "#40806040"  // below thin bars, and for what is still missing
    readonly property color track: "#b9a98d"  // of sliders
    readonly property color hoveredRow: "#fbeecf"
    readonly property color chosenRow: "#f3dca8"
    readonly property color completedQuest: "#f9dc95"
    readonly property color stripe: "#30c8ad80"  // every other row of a list
    readonly property color ownGround: "#26b23a76"  // the player's own row or column
    // Texts
    readonly property color ink: "#2e1b18"
    readonly property color inkSoft: "#705849"
    readonly property color inkDisabled: "#8b7b69"  // on disabled items
    readonly property color ivory: "#fbf3e1"
    readonly property color gold: "#f0cf86"
    readonly property color outline: "#c0200a10"  // around light letters on a picture
    readonly property color leaf: "#49602f"  // good values: enough, or growing
    readonly property real pale: 0.5  // opacity of what the player lacks, or can't choose or use
    function lit(colour) { return Qt.lighter(colour, 1.12) }  // the face of a control below the pointer
    function held(colour) { return Qt.lighter(colour, 1.25) }  // the handle of a slider while it is pressed
    function faceOf(button) {  // in its present state
        if (button.looksDisabled) return disabled
        return button.hovered && !button.down ? lit(button.face) : button.face
    }
    function inkOn(face) { return face.hslLightness > 0.6 ? ink : ivory }  // letters on a control of this colour
    function colourOf(outcome) {  // of a battle: 1 = won, -1 = lost, 0 = there was none
        if (!outcome) return tyrian
        return outcome > 0 ? laurel : clay
    }

    property real unit: 1  // length of a unit in logical pixels; set by the stage
    property real density: 1  // screen pixels to a unit
    readonly property real hair: Math.max(1, 1 / density)  // the thinnest line that is always visible
    // Resolution of small icons, in pixels to a unit: about twice that of the screen. There are few steps, so that
    // resizing the window doesn't draw all icons again.
    readonly property real grain: density > 1.5 ? 4
        : density > 0.6 ? 2
        : 1

    // `density`, rounded up to quarters: for pictures in texts and large icons.
    readonly property real sharpness: Math.ceil(density * 4) / 4

    property Item overlay  // the layer above all panels; set by the stage
    readonly property bool isLow: overlay?.height < 900  // the window is low, as on phones
    property var canvases  // the item that contains the layers of all panels; set by the stage
    // Returns whether the tutorial has disabled the control, which then looks disabled.
    function isDisabledByTutorial(control) {
        return !!canvases && !canvases.interactable && canvases.isDisabled(control)
    }
    property bool hints: true  // controls show their hints; set by the stage
    property bool hasRecentInput: true  // within the last minute; otherwise decorations around a map stand still

    // Font for headings, in capitals. `carvedFont` has only the letters of western languages; the other languages use
    // `displayFont`.
    readonly property string carved: /^(pl|ru|tr)/.test(Qt.uiLanguage) ? displayFont.name : carvedFont.name
    readonly property string written: writtenFont.name  // font for all other texts, with figures of equal height

    // Places that panels keep clear, on x
    readonly property int besideButtons: 176  // right of the display's buttons at the left edge
    readonly property int besideSearch: 454  // right of the empire map's search
    readonly property int besideSenate: 384  // right of the senate's side panel
    readonly property int empireTools: 130  // from the right edge: the tools of the empire map

    // Sizes of letters
    readonly property int display: 64
    readonly property int large: 44  // names and figures that a panel is about
    readonly property int heading: 38
    readonly property int title: 30
    readonly property int body: 27
    readonly property int small: 23
    readonly property int tiny: 21  // on signs and cards

    readonly property int gap: 12  // between items of a group
    readonly property int rail: 22  // beside a list, for its scroll bar
    readonly property int touch: 72  // least height of items that can be tapped
    readonly property int quick: 120  // milliseconds
    readonly property real cardRatio: 174 / 270  // width of a game card to its height
    // Returns the scale at which this length fits into the room for it: 1, or less if it is too long.
    function scaleToFit(length, room) { return Math.min(1, room / Math.max(1, length)) }

    readonly property FontLoader carvedFont: FontLoader { source: "qrc:/fonts/Quattrocento-Regular.otf" }
    readonly property FontLoader displayFont: FontLoader { source: "qrc:/fonts/LinLibertine_DR.otf" }
    readonly property FontLoader writtenFont: FontLoader { source: "qrc:/fonts/LinLibertine_R.otf" }
    // Bold italic, bold and italic letters of the font for texts; Qt finds them by its name
    readonly property list<FontLoader> faces: [
        FontLoader { source: "qrc:/fonts/LinLibertine_RZ.otf" },
        FontLoader { source: "qrc:/fonts/LinLibertine_RB.otf" },
        FontLoader { source: "qrc:/fonts/LinLibertine_RI.otf" }
    ]
}
