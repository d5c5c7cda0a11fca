import QtQuick
import Rome

// A medal on the map, as large as in panels. It grows from its foot, which is above its pin.
Medal {
    property real offset: 0  // horizontal distance from the middle

    x: -size / 2 + offset * Style.unit
    scale: Style.unit
    transformOrigin: Item.Bottom
}
