import QtQuick
import Rome

// At the end of a field for a password: whoever wants to sees what he has typed.
Tappable {
    id: eye
    objectName: "btnEye"
    anchors { right: parent.right; top: parent.top; bottom: parent.bottom }
    width: height
    checkable: true
    focusPolicy: Qt.NoFocus
    contentItem: Item { Icon { anchors.centerIn: parent; sprite: eye.checked ? "IcnEye" : "icnInvisible"; tint: Style.inkSoft; size: 34 } }
}
