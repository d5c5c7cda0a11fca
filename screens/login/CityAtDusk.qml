import QtQuick
import Rome

// The background of the login and update screens.
Rectangle {
    id: city

    property bool isZooming  // the picture zooms in and out within a minute

    anchors.fill: parent
    color: Style.dusk
    Image {
        id: picture
        source: "../../assets/LoginBackgrounds/dusk.jpg"
        anchors.fill: parent
        fillMode: Image.PreserveAspectCrop
        cache: false  // frees 30 MB for the city
        readonly property int stepsPerMinute: 600  // few, since each of them draws the whole window
        property int step
        scale: 1.1 - 0.1 * Math.cos(2 * Math.PI * step / stepsPerMinute)
        Timer {
            interval: 60000 / picture.stepsPerMinute
            repeat: true
            running: city.isZooming && Qt.application.state === Qt.ApplicationActive
            onTriggered: picture.step = (picture.step + 1) % picture.stepsPerMinute
        }
    }
    Rectangle {  // a shadow, so that the slab and the texts stand out
        anchors.fill: parent
        gradient: Gradient {
            GradientStop { position: 0; color: "#b0200e1c" }
            GradientStop { position: 0.3; color: "#00200e1c" }
            GradientStop { position: 0.7; color: "#00200e1c" }
            GradientStop { position: 1; color: "#e0200e1c" }
        }
    }
}
