import QtQuick
import Rome

// Round buttons around the selected object of a map. They stay within the screen even if the object is at its edge.
Item {
    id: ring

    property point at          // the middle on the canvas
    property rect reach        // the area that the buttons need, relative to the middle
    // an area, relative to the middle, that buttons and texts mustn't cover at the screen's edge
    property rect spared
    readonly property bool yields: spared.width > 0
    property bool apart        // the texts are at the screen's lower edge, so that the ground stays visible
    readonly property real foot: reach.y + reach.height + 8 + (name.visible ? name.height + words.spacing : 0) + (under.visible ? under.height : 0)
    readonly property real half: Math.max(name.width / 2, under.width / 2, -reach.x, reach.x + reach.width)
    property alias title: name.text
    property alias underTitle: under.markup
    readonly property real margin: 16
    readonly property real aside: 84  // width of the map's own buttons at the right edge
    readonly property real above: 100  // height of the top bar

    // If the screen is too small, the ring's middle has priority.
    function kept(value, before, after, whole) {
        const least = margin + before, most = whole - margin - after
        return least > most ? whole / 2 + (before - after) / 2 : Math.max(least, Math.min(most, value))
    }
    x: parent && !yields ? kept(at.x, half, half, parent.width - aside) : at.x
    y: parent && !yields ? kept(at.y, -reach.y, foot, parent.height) : at.y

    Item {
        id: buttons
        objectName: "buttons"
        x: ring.yields ? ring.kept(ring.at.x, -ring.reach.x, ring.reach.x + ring.reach.width, ring.parent.width - ring.aside) - ring.at.x : 0
        y: ring.yields ? ring.kept(ring.at.y, ring.above - ring.reach.y, ring.reach.y + ring.reach.height, ring.parent.height) - ring.at.y : 0
        property Component entry: Medal {
            id: medal
            size: 96
            transform: Translate { id: lift; y: -10 }
            property int order: parent ? parent.children.length : 0
            NumberAnimation on opacity { from: 0; to: 1; duration: 250 }
            SequentialAnimation {
                running: true
                PauseAnimation { duration: 60 * medal.order }
                NumberAnimation { target: lift; property: "y"; to: 0; duration: 250; easing.type: Easing.OutQuad }
            }
        }
    }
    Column {
        id: words
        objectName: "heading"
        readonly property real below: Math.max(ring.spared.y + ring.spared.height, buttons.y + ring.reach.y + ring.reach.height) + 8
        readonly property real over: Math.min(ring.spared.y, buttons.y + ring.reach.y) - 8 - height
        readonly property bool fits: ring.at.y + below + height + ring.margin < (ring.parent?.height ?? 0)
        readonly property real besideSpared: fits ? below : Math.max(over, ring.above - ring.at.y)
        readonly property real lowest: (ring.parent?.height ?? 0) - ring.at.y - 2 * ring.margin - height
        readonly property bool sinks: ring.yields && ring.apart && below < lowest
        x: (sinks ? ring.parent.width / 2 - ring.at.x : ring.yields ? ring.kept(ring.at.x, width / 2, width / 2, ring.parent.width - ring.aside) - ring.at.x : 0) - width / 2
        y: sinks ? lowest : ring.yields ? besideSpared : ring.reach.y + ring.reach.height + 8
        spacing: 4
        Heading { id: name; objectName: "imgHeader"; scale: 0.8; visible: text; anchors.horizontalCenter: parent.horizontalCenter }
        Strong {
            id: under
            anchors.horizontalCenter: parent.horizontalCenter
            visible: markup
            width: Math.min(implicitWidth, 560)
            wrapMode: Text.Wrap
            color: Style.ivory
            horizontalAlignment: Text.AlignHCenter
            Rectangle { z: -1; anchors { fill: parent; leftMargin: -14; rightMargin: -14; topMargin: -2; bottomMargin: -4 } radius: 6; color: Style.dusk }
        }
        transform: Translate {
            SequentialAnimation on y {  // a slow movement up and down
                loops: Animation.Infinite
                NumberAnimation { to: 3; duration: 2000; easing.type: Easing.InOutSine }
                NumberAnimation { to: 0; duration: 2000; easing.type: Easing.InOutSine }
            }
        }
    }
}
