import QtQuick
import Rome

// A medal on the map, as large as in panels. It grows from its foot, which stands over the middle of its pin.
Medal {
    property real aside: 0  // of the middle

    x: -size / 2 + aside * Style.unit
    scale: Style.unit
    transformOrigin: Item.Bottom
}
