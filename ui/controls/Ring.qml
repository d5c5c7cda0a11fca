import QtQuick
import Rome

// Round buttons around the selected object of a map. They stay within the screen even if the object is at its edge.
Item {
    id: ring

    property point center  // position of the object on the canvas
    property rect buttonsArea  // the area that the buttons need, relative to the object
    // An area, relative to the object, that buttons and texts don't cover even at the screen's edge
    property rect keptFree
    readonly property bool hasKeptFree: keptFree.width > 0
    // Whether the object is on the screen. Buttons at the edge would seem to belong to whatever stands there.
    readonly property bool isInSight: !parent
        || (center.x >= 0 && center.x <= parent.width && center.y >= 0 && center.y <= parent.height)
    property bool textsAtBottom  // the texts are at the screen's lower edge, so that the ground stays visible
    readonly property real endOfButtonsX: buttonsArea.x + buttonsArea.width
    readonly property real endOfButtonsY: buttonsArea.y + buttonsArea.height
    readonly property real textGap: 8  // between buttons and texts
    readonly property real extentBelow: endOfButtonsY + textGap + (name.visible ? name.height + words.spacing : 0)
        + (underText.visible ? underText.height : 0)
    readonly property real halfWidth: Math.max(name.width / 2, underText.width / 2, -buttonsArea.x, endOfButtonsX)
    property alias title: name.text
    property alias underTitle: underText.markup
    readonly property real margin: 16
    readonly property real mapButtonsWidth: 84  // width of the map's own buttons at the right edge
    readonly property real topBarHeight: 96

    // Returns an item's coordinate `value`, moved so far that the whole item is on the screen. From this coordinate the
    // item extends by `before` to the left or upwards, and by `after` to the right or downwards. An item that is larger
    // than the screen is centred.
    function clampToScreen(value, before, after, screenSize) {
        const lowest = margin + before
        const highest = screenSize - margin - after
        if (lowest > highest) return screenSize / 2 + (before - after) / 2
        return Math.max(lowest, Math.min(highest, value))
    }
    // Return how far something around the object has to move to stay within the screen.
    function shiftX(before, after) {
        return clampToScreen(center.x, before, after, parent.width - mapButtonsWidth) - center.x
    }
    function shiftY(before, after) { return clampToScreen(center.y, before, after, parent.height) - center.y }
    // The ring moves as a whole to stay on the screen. If an area is kept free, the ring stays at the object, and its
    // buttons and texts move separately.
    x: parent && !hasKeptFree ? clampToScreen(center.x, halfWidth, halfWidth, parent.width - mapButtonsWidth) : center.x
    // The buttons may touch the top bar: `- margin` cancels the margin that clampToScreen() adds.
    y: parent && !hasKeptFree ? clampToScreen(center.y, topBarHeight - margin - buttonsArea.y, extentBelow, parent.height)
        : center.y

    Item {
        id: buttons
        objectName: "buttons"
        x: ring.hasKeptFree ? ring.shiftX(-ring.buttonsArea.x, ring.endOfButtonsX) : 0
        // Unlike above, a margin stays between the top bar and the buttons.
        y: ring.hasKeptFree ? ring.shiftY(ring.topBarHeight - ring.buttonsArea.y, ring.endOfButtonsY) : 0
        property Component entry: Medal {  // the buttons are created from it
            id: medal
            size: 96
            transform: Translate { id: lift; y: -10 }
            property int order: parent ? parent.children.length : 0
            NumberAnimation on opacity { from: 0; to: 1; duration: 250 }
            SequentialAnimation {
                running: true
                PauseAnimation { duration: 60 * medal.order }  // the buttons appear one after the other
                NumberAnimation {
                    target: lift
                    property: "y"
                    to: 0
                    duration: 250
                    easing.type: Easing.OutQuad
                }
            }
        }
    }
    Column {
        id: words
        objectName: "heading"
        // Positions relative to the object, for a ring with an area that is kept free.
        readonly property real yBelow: ring.textGap
            + Math.max(ring.keptFree.y + ring.keptFree.height, buttons.y + ring.endOfButtonsY)
        readonly property real yAbove: Math.min(ring.keptFree.y, buttons.y + ring.buttonsArea.y) - ring.textGap - height
        readonly property bool fitsBelow: ring.center.y + yBelow + height + ring.margin < (ring.parent?.height ?? 0)
        readonly property real yBesideKeptFree: fitsBelow ? yBelow : Math.max(yAbove, ring.topBarHeight - ring.center.y)
        readonly property real marginAtBottom: 32
        readonly property real lowestY: (ring.parent?.height ?? 0) - ring.center.y - marginAtBottom - height
        readonly property bool isAtBottom: ring.hasKeptFree && ring.textsAtBottom && yBelow < lowestY
        readonly property real middleX: isAtBottom ? ring.parent.width / 2 - ring.center.x
            : ring.hasKeptFree ? ring.shiftX(width / 2, width / 2)
            : 0
        x: middleX - width / 2
        y: isAtBottom ? lowestY
            : ring.hasKeptFree ? yBesideKeptFree
            : ring.endOfButtonsY + ring.textGap
        spacing: 4
        Heading {
            id: name
            objectName: "imgHeader"
            scale: 0.8
            visible: text
            anchors.horizontalCenter: parent.horizontalCenter
        }
        Strong {
            id: underText
            anchors.horizontalCenter: parent.horizontalCenter
            visible: markup
            width: Math.min(implicitWidth, 560)
            wrapMode: Text.Wrap
            color: Style.ivory
            horizontalAlignment: Text.AlignHCenter
            Rectangle {
                z: -1
                anchors { fill: parent; margins: -14; topMargin: -2; bottomMargin: -4 }
                radius: 6
                color: Style.dusk
            }
        }
        transform: Translate {
            Pulse on y { rest: 0; peak: 3; rise: 2000 }
        }
    }
}
