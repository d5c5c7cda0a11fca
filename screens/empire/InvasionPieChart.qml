import QtQuick
import Rome

// Above an invasion's marker. The inner disc shows the number of the current or next wave as a part of all waves. The
// ring around it fills until the next wave comes.
Item {
    id: chart

    // Both from 0 to 1.
    property real completion
    property real nextWaveFill

    width: 64
    height: 64

    Rectangle {
        anchors.fill: parent
        radius: width / 2
        color: Style.dusk
        border { width: 2; color: Style.bronze }
    }
    Arc {
        objectName: "timeUntilNextWave"
        anchors { fill: parent; margins: 4 }
        thickness: 8
        fill: chart.nextWaveFill
    }
    Arc {
        objectName: "invasionCompletion"
        anchors { fill: parent; margins: 15 }
        thickness: width / 2
        fill: chart.completion
        ground: "#4a2020"
        color: "#d9523f"
    }
}
