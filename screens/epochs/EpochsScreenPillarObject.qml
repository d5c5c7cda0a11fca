import QtQuick
import Rome

// A house's pillar, with its god on top and its colour on the capital. The height shows its glory. The pillar grows
// upwards from its foot.
Item {
    id: pillar

    property int god: Gods.none
    property string glory
    property string increase  // glory won yesterday
    property string increaseHint
    property string multiplier
    property string multiplierHint
    property int roundsWon  // 0 = no flame
    property int flameSize: 1  // 1 to 4
    property int numRings: 1  // number of rings at the base, 1 to 4
    property real shaftHeight: 200
    property real statueHeight: 230  // 0 = no statue
    // Part of the names of the capitals' sprites
    property string colour: ["Green", "Yellow", "Orange", "Pink", "Red", "Blue", "Purple"][god] ?? "Blank"

    readonly property real pixel: width / 112  // of the sprites, which are 112 pixels wide
    readonly property real capitalHeight: 92 * pixel
    readonly property real statueOverlap: 0.035 * statueHeight  // the statue's feet stand in the capital
    readonly property alias capital: capitalPart

    implicitWidth: 190
    // The shaft reaches 4 units into the foot and 6 into the capital.
    implicitHeight: foot.height + shaftHeight + capitalPart.height - 10 + statueHeight - statueOverlap

    component Part: Item {  // the foot or the capital, whose sprite is a square as wide as the pillar
        property alias sprite: picture.sprite
        width: pillar.width
        Icon { id: picture; size: pillar.width; anchors.centerIn: parent }
    }

    Icon {
        objectName: "imgGod"
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: capitalPart.top
            bottomMargin: -pillar.statueOverlap
        }
        visible: pillar.statueHeight > 0
        sprite: Gods.portrait(pillar.god)
        size: Math.max(1, pillar.statueHeight)
    }
    Item {
        id: shaft
        objectName: "imgMiddle"
        anchors { bottom: foot.top; bottomMargin: -4 }
        width: parent.width
        height: Math.round(pillar.shaftHeight)
        clip: true
        Behavior on height { NumberAnimation { duration: 600; easing.type: Easing.OutCubic } }
        Icon {
            sprite: "HouseGloryScreen/HouseScreen_Size03_PillarMiddle"
            size: pillar.width
            height: shaft.height * 112 / 60  // the shaft fills 60 of the sprite's 112 pixels
            y: (shaft.height - height) / 2
            fillMode: Image.Stretch
        }
        Rectangle {  // the shadow of the capital
            width: parent.width * 0.71
            x: parent.width * 0.145
            height: 30
            gradient: Blend { from: "#70402030"; to: "#00402030" }
        }
    }
    Part {
        id: foot
        objectName: "imgBottom"
        anchors.bottom: parent.bottom
        height: (14 + 10 * pillar.numRings) * pillar.pixel
        sprite: "HouseGloryScreen/HouseScreen_Size03_PillarBase_Rings0" + pillar.numRings
    }
    Part {
        id: capitalPart
        objectName: "imgTop"
        anchors { bottom: shaft.top; bottomMargin: -6 }
        height: pillar.capitalHeight
        sprite: "HouseGloryScreen/HouseScreen_Size03_PillarTopTall_" + pillar.colour
        Column {
            anchors {
                horizontalCenter: parent.horizontalCenter
                verticalCenter: parent.top
                verticalCenterOffset: parent.height * 0.63
            }
            spacing: -4
            Strong {
                objectName: "txtGlory"
                anchors.horizontalCenter: parent.horizontalCenter
                visible: markup
                markup: pillar.glory
                color: Style.ivory
                style: Text.Outline
                font.pixelSize: Style.heading
            }
            Strong {
                objectName: "txtIncrease"
                anchors.horizontalCenter: parent.horizontalCenter
                visible: markup
                markup: pillar.increase ? "+" + pillar.increase : ""
                color: Style.ivory
                style: Text.Outline
                font.pixelSize: Style.small
                Hint { text: pillar.increaseHint }
            }
        }
    }
    EpochFlame {
        visible: pillar.roundsWon > 0
        anchors { horizontalCenter: parent.horizontalCenter; top: shaft.top; topMargin: 8 }
        flameSize: pillar.flameSize
        // Leaves room for the multiplier at the shaft's foot.
        size: Math.max(46, Math.min(88 + 10 * pillar.flameSize, pillar.shaftHeight - 78))
        roundsWon: pillar.roundsWon
    }
    Tag {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: foot.top; bottomMargin: 4 }
        markup: pillar.multiplier
        textColour: Style.gold
        Hint { text: pillar.multiplierHint }
    }
}
