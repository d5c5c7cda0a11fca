import QtQuick
import Rome

// A quest's picture, with a check mark once the quest is completed.
Icon {
    id: picture
    property bool isDone

    Icon {
        objectName: "imgCheckmark"
        anchors { right: parent.right; bottom: parent.bottom; margins: -6 }
        sprite: picture.isDone ? "IcnAccept" : ""
        tint: Style.leaf
        size: picture.size * 0.5
    }
}
