import QtQuick

// Made when it is first seen, then kept: what a hidden control or page holds costs next to nothing.
Loader {
    id: late
    default property alias part: late.sourceComponent
    active: visible
    onLoaded: active = true
}
