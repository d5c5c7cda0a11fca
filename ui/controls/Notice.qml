import QtQuick
import Rome

// Tells in the middle of a page why nothing can be done there.
Strong {
    anchors.centerIn: parent
    width: Math.min(parent.width - 80, 700)
    horizontalAlignment: Text.AlignHCenter
    wrapMode: Text.Wrap
    color: Style.inkSoft
}
