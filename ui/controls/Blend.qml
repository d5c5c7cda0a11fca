import QtQuick

// From one colour at the top to another at the foot.
Gradient {
    id: blend
    property color from
    property color to
    property real end: 1  // how far down that is
    GradientStop { position: 0; color: blend.from }
    GradientStop { position: blend.end; color: blend.to }
}
