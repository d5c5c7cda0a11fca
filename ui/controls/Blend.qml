import QtQuick

// A gradient from one colour at the top to another below.
Gradient {
    id: blend
    property color from
    property color to
    property real end: 1  // where the second colour is reached, from 0 to 1
    GradientStop { position: 0; color: blend.from }
    GradientStop { position: blend.end; color: blend.to }
}
