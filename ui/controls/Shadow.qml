import QtQuick

// The shadow of a card or a slab.
BorderImage {
    property real reach: 14  // how far the shadow extends beyond the item
    readonly property real fall: Math.round(0.4 * reach)  // offset downwards, since the light comes from above
    anchors { fill: parent; margins: -reach; topMargin: fall - reach; bottomMargin: -fall - reach }
    source: "image://stone/shadow"
    border { left: 40; right: 40; top: 40; bottom: 40 }
}
