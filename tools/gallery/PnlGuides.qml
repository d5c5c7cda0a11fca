import QtQuick
import Rome

// The newcomers' guides, in the corners where they appear.
Fader {
    anchors.fill: parent

    FTUEAdvisor {
        corner: southWest
        sprite: "AdvisorsSheet/BuilderAdvisor"
        text: "Every house needs a road to the forum. Tap the <b>hammer</b>, then choose <color=#72204fff>Road</color>."
        buttonText: "Show me"
        reveals: true
    }
    FTUEAdvisor {
        corner: northEast
        sprite: "AdvisorsSheet/SoldierAdvisor"
        text: "Barbarians beyond the wall!"
    }
    FTUEAdvisor { corner: southEast; width: 620; text: "Drag the road from the house to the forum." }
}
