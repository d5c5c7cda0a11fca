import QtQuick
import Rome

// A toggle at the end of password fields, which makes the password visible.
Tappable {
    id: eye
    objectName: "btnEye"
    anchors { right: parent.right; top: parent.top; bottom: parent.bottom }
    width: height
    checkable: true
    focusPolicy: Qt.NoFocus
    contentItem: Item {
        Icon {
            anchors.centerIn: parent
            sprite: eye.checked ? "IcnEye" : "icnInvisible"
            tint: Style.inkSoft
            size: 34
        }
    }
}
