import QtQuick
import Qt5Compat.GraphicalEffects
import Rome

// What the window shows: the map behind, and the canvases on which panels stand.
Item {
    id: stage

    property real zoom: 1         // the player's choice
    property alias hints: hints.on
    QtObject { id: hints; property bool on: true; onOnChanged: Style.hints = on }
    property bool blurred: false  // the map, while a panel asks for all attention
    property bool rehearses       // the renderer learns to blur while nobody waits for a panel
    function touched() { Style.awake = true; alone.restart() }
    Timer { id: alone; running: true; interval: 60000; onTriggered: Style.awake = false }
    // Canvases are 1920 wide, or 1080 high on very wide screens. On a phone they hold less, so that fingers hit.
    readonly property real whole: width > 2 * height ? height / 1080 : width / 1920
    readonly property real fit: Math.max(zoom * whole, Math.min(0.55, width / 1480, height / 700))

    anchors.fill: parent
    onFitChanged: { Style.unit = fit; Style.density = fit * Screen.devicePixelRatio }
    Component.onCompleted: { Style.overlay = overlay; Style.canvases = canvases }

    Item {
        id: behind
        objectName: "behind"
        property bool covered: stage.blurred  // a map takes no keys beneath a panel
        anchors.fill: parent
        visible: !stage.blurred || !blur.active || !blur.item.ready
        onChildrenChanged: stage.rehearses = children.length > 0 && !stage.blurred
    }
    Loader {  // one still picture, a sixteenth as large: the map rests, and panels move freely above it
        id: blur
        anchors.fill: parent
        active: (stage.blurred || stage.rehearses) && GraphicsInfo.api !== GraphicsInfo.Software
        sourceComponent: Item {
            readonly property bool ready: still.taken
            ShaderEffectSource {
                id: still
                property bool taken
                sourceItem: behind
                live: false
                textureSize: Qt.size(stage.width / 4, stage.height / 4)
                mipmap: true
                visible: false
                onScheduledUpdateCompleted: { taken = true; stage.rehearses = false }
            }
            FastBlur { anchors.fill: parent; source: still; radius: 24; opacity: stage.blurred && still.taken ? 1 : 0.01 }  // unseen, it would never be taken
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
        width: stage.width / stage.fit; height: stage.height / stage.fit
        scale: stage.fit
        transformOrigin: Item.TopLeft

        Fader { objectName: "mainCanvas"; anchors.fill: parent }
        Fader { objectName: "surroundCanvas"; anchors.fill: parent }
        Item {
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
    Repeater {  // made once, kept at hand: the picture cache forgets what nobody shows
        model: ["marble", "parchment", "shadow", "halo"]
        Image { required property string modelData; source: "image://stone/" + modelData; visible: false }
    }
}
