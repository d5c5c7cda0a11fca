import QtQuick
import Rome

// A medal on the map, as large as in panels. It grows from its foot, which stands over the middle of its pin.
Medal {
    x: -size / 2
    scale: Style.unit
    transformOrigin: Item.Bottom
}
