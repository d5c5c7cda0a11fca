import QtQuick

// A toggle at the end of password fields, which makes the password visible.
IconButton {
    objectName: "btnEye"
    anchors { right: parent.right; top: parent.top; bottom: parent.bottom }
    width: height
    checkable: true
    focusPolicy: Qt.NoFocus
    sprite: checked ? "IcnEye" : "icnInvisible"
}
