import QtQuick
import QtQuick.Templates as T
import Rome

// A scroll bar, hidden while there is nothing to scroll.
T.ScrollBar {
    readonly property bool worksAfterWorldEnd: true  // Fader.cpp: can be tapped after the world's end
    implicitWidth: 12
    implicitHeight: 12
    minimumSize: Math.min(0.5, 56 / Math.max(1, width, height))  // large enough to be dragged, even in long lists
    visible: size < 0.998  // at 1 everything is in sight, but rounding can make it a little less
    policy: visible ? T.ScrollBar.AlwaysOn : T.ScrollBar.AlwaysOff
    background: Rectangle { radius: 6; color: Style.groove }
    contentItem: Rectangle {
        radius: 6
        color: Style.bronze
        border { width: Style.hair; color: Style.bronzeDark }
    }
}
