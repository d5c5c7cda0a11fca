import QtQuick
import QtQuick.Templates as T
import Rome

// The bar at the edge of what scrolls; gone while there is nothing to scroll.
T.ScrollBar {
    readonly property bool reads: true  // goes on when the world has ended
    implicitWidth: 12; implicitHeight: 12
    minimumSize: Math.min(0.5, 56 / Math.max(1, width, height))  // long lists, too, can be taken hold of
    visible: size < 0.998
    policy: visible ? T.ScrollBar.AlwaysOn : T.ScrollBar.AlwaysOff
    background: Rectangle { radius: 6; color: "#40806040" }
    contentItem: Rectangle { radius: 6; color: Style.bronze; border { width: Style.hair; color: Style.bronzeDark } }
}
