import QtQuick
import Qt5Compat.GraphicalEffects
import Rome

// The contents of the window: the map, and the layers of panels above it.
Item {
    id: stage

    property real zoom: 1  // the player's setting for the size of the interface
    property bool hints: true  // the player's setting: controls show their hints
    onHintsChanged: Style.hints = hints
    property bool blurred  // the map is blurred while a panel covers it
    property bool preparesBlur  // prepares the blur when a map opens, so that the first panel opens without a delay
    // Called at each input of the player.
    function noteInput() { Style.hasRecentInput = true; idleTimer.restart() }
    Timer { id: idleTimer; running: true; interval: 60000; onTriggered: Style.hasRecentInput = false }
    // The canvas is 1920 wide, or 1080 high on very wide screens. On phones it is smaller, so that buttons are large
    // enough for fingers.
    readonly property real usualScale: width > 2 * height ? height / 1080 : width / 1920
    // Makes buttons about 40 logical pixels high, but leaves at least 1480 x 700 units for the panels.
    readonly property real scaleForFingers: Math.min(0.55, width / 1480, height / 700)
    readonly property real canvasScale: Math.max(zoom * usualScale, scaleForFingers)

    anchors.fill: parent
    onCanvasScaleChanged: { Style.unit = canvasScale; Style.density = canvasScale * Screen.devicePixelRatio }
    Component.onCompleted: { Style.overlay = overlay; Style.canvases = canvases }

    Item {
        id: mapArea
        objectName: "mapArea"
        property bool covered: stage.blurred  // the map gets no keys below a panel
        anchors.fill: parent
        visible: !stage.blurred || !blur.active || !blur.item.ready
        onChildrenChanged: stage.preparesBlur = children.length > 0 && !stage.blurred
    }
    Loader {  // a blurred still picture of a sixteenth of the size: the map isn't drawn while panels move above it
        id: blur
        anchors.fill: parent
        active: (stage.blurred || stage.preparesBlur) && GraphicsInfo.api !== GraphicsInfo.Software
        sourceComponent: Item {
            readonly property bool ready: still.isTaken
            ShaderEffectSource {
                id: still
                property bool isTaken
                sourceItem: mapArea
                live: false
                textureSize: Qt.size(stage.width / 4, stage.height / 4)
                mipmap: true
                visible: false
                onScheduledUpdateCompleted: { isTaken = true; stage.preparesBlur = false }
            }
            // While the map isn't blurred, this is almost transparent: Qt wouldn't prepare an invisible item.
            FastBlur {
                anchors.fill: parent
                source: still
                radius: 24
                opacity: stage.blurred && still.isTaken ? 1 : 0.01
            }
            Connections {
                target: stage
                function onWidthChanged() { still.scheduleUpdate() }
                function onHeightChanged() { still.scheduleUpdate() }
            }
            Component.onCompleted: still.scheduleUpdate()
        }
    }
    Canvases {
        id: canvases
        objectName: "canvases"
        width: stage.width / stage.canvasScale
        height: stage.height / stage.canvasScale
        scale: stage.canvasScale
        transformOrigin: Item.TopLeft

        Fader { objectName: "mainCanvas"; anchors.fill: parent }
        Fader { objectName: "surroundCanvas"; anchors.fill: parent }  // for panels above the others: ui/Stacking.cpp
        Item {  // goods and points that fly to the forum or a counter
            objectName: "flights"
            property Component entry: Flight {}
            anchors.fill: parent
        }
        Overlay {
            id: overlay
            objectName: "overlay"
            anchors.fill: parent
        }
    }
    Repeater {  // kept in memory, since Qt's cache removes unused pictures
        model: ["marble", "parchment", "shadow", "halo"]
        Image {
            required property string modelData
            source: "image://stone/" + modelData
            visible: false
        }
    }
}
