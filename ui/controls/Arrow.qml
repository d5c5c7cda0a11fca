import QtQuick
import Rome

// A Medal with an arrow. `iconAngle`: 0 right, 90 down, 180 left, 270 up.
Medal {
    sprite: "IcnRightTriangle"
    face: Style.dusk
}
