import QtQuick
import Rome

// An urgent event, such as an attack on a city or the end of the world, in the middle below the counters.
Rectangle {
    id: event

    property alias markup: message.markup
    property string sprite: "IcnSingleSword"
    property color face: Style.clay
    property alias buttonText: button.text
    property alias hint: hint.text  // with a hint, a tap opens the place of the event
    signal clicked

    visible: markup
    width: row.width + 36
    height: Math.max(56, message.implicitHeight + 16)
    radius: 5
    color: Style.dusk
    border { width: 2; color: event.face }
    TapHandler { enabled: hint.text; onTapped: event.clicked() }
    Hint { id: hint }
    Rectangle {
        x: 4
        y: 4
        width: 48
        height: parent.height - 8
        radius: 3
        color: event.face
    }
    Row {
        id: row
        x: 10
        height: parent.height
        spacing: 18
        Icon {
            sprite: event.sprite
            tint: Style.ivory
            size: 36
            anchors.verticalCenter: parent.verticalCenter
        }
        Strong { id: message; height: parent.height; color: Style.ivory; font.pixelSize: Style.body }
        Button {
            id: button
            objectName: "btn"
            visible: text
            height: 44
            anchors.verticalCenter: parent.verticalCenter
        }
    }
}
