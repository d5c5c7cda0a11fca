import QtQuick

// Where the keyboard stands. It is seen on marble and on grass.
Rectangle {
    property bool shown
    property real gap: 5

    anchors { fill: parent; margins: -gap }
    visible: shown
    color: "transparent"; radius: 7 + gap
    border { width: 5; color: Style.bronzeDark }
    Rectangle { anchors { fill: parent; margins: 1 } radius: parent.radius - 1; color: "transparent"; border { width: 3; color: Style.gold } }
}
