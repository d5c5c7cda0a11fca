import QtQuick
import Rome

// A statue on a forum's pillar, before the sky.
Rectangle {
    id: view

    property string sprite

    clip: true
    gradient: Gradient {
        GradientStop { position: 0; color: "#8fb8d4" }
        GradientStop { position: 0.75; color: "#dfe9e0" }
        GradientStop { position: 1; color: "#c6d3a4" }
    }
    border { width: Style.hair; color: Style.bronze }

    Rays { anchors.centerIn: statue; spin: 0; size: 560; opacity: 0.7 }

    component Stone: Rectangle {  // a part of the pillar
        anchors.horizontalCenter: parent.horizontalCenter
        gradient: Gradient {
            orientation: Gradient.Horizontal
            GradientStop { position: 0; color: "#c9bda8" }
            GradientStop { position: 0.35; color: "#fbf7ee" }
            GradientStop { position: 1; color: "#a99b84" }
        }
        border { width: 2; color: "#6d5f4b" }
    }
    Stone {
        id: shaft
        width: 150
        height: parent.height * 0.3
        anchors { bottom: parent.bottom; bottomMargin: -4 }
        Repeater {  // the grooves
            model: 6
            Rectangle {
                required property int index
                x: 18 + index * 21
                width: 6
                height: shaft.height
                color: "#8a7c66"
                opacity: 0.35
            }
        }
    }
    Stone {  // the ring between shaft and capital
        width: 176
        height: 20
        radius: 4
        anchors { bottom: shaft.top; bottomMargin: -4 }
    }
    Stone {
        id: capital
        width: 212
        height: 24
        radius: 3
        anchors { bottom: shaft.top; bottomMargin: 14 }
    }
    Icon {
        id: statue
        objectName: "topperScrollListItem"
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: capital.top
            bottomMargin: -10
        }
        sprite: view.sprite
        size: Math.min(250, view.height * 0.56)
    }
}
