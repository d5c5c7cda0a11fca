import QtQuick
import Rome

// A medal above a pin of the map, as large as in panels. Its lower edge stays in place when it is scaled.
Medal {
    property real offset  // horizontal distance from the pin, in units of the canvas

    x: -size / 2 + offset * Style.unit
    scale: Style.unit
    transformOrigin: Item.Bottom
}
