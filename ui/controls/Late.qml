import QtQuick

// Creates its contents when it first becomes visible, and keeps them. Hidden controls and pages cost almost nothing
// this way.
Loader {
    id: late
    default property alias content: late.sourceComponent
    active: visible
    onLoaded: active = true  // ends the binding to `visible`
}
