import QtQuick
import Rome

// The guide's pointers, search results, and the actions on a player.
PanelFrame {
    id: panel
    w: 1820
    h: Math.min(980, maxHeight)
    title: "Pointers and menus"

    component Spot: Rectangle { width: 60; height: 60; radius: 30; color: Style.groove }

    Row {
        spacing: 60
        Button {
            id: marchButton
            y: 60
            text: "March"
            TutorialFakeButton { parent: panel; target: marchButton; angle: 180 }
        }
        Item { width: 60; height: 10 }
        Button {
            id: buildButton
            text: "Build"
            face: Style.laurel
            TutorialFakeButton { parent: panel; target: buildButton; angle: 270 }
        }
        Spot { id: from }
        Item { width: 300; height: 10 }
        Spot { id: to; y: 60 }
    }
    UIHand { parent: panel; from: from; to: to }
    Row {
        y: 260
        spacing: 60
        Search {
            width: 480
            text: "Livi"
            answered: true
            pageSize: 3
            hits: [
                { text: "Livia Drusilla", note: "Ostia", seal: "RomulusAndRemus #5c7440 #fbf3e1 4" },
                { text: "Livius Andronicus", note: "Capua", seal: "Sword #8a6a1f #fff 6" },
                { text: "Livigno", note: "Village", sprite: "resource_icon_wine" },
                { text: "Livinia" }
            ]
        }
        Search {
            width: 480
            text: "Xyz"
            answered: true
            noHitsText: "Nobody of that name lives in this world."
        }
        SmallOptionsPanel {
            visible: true
            title: "Livia Drusilla"
            seal: "RomulusAndRemus #5c7440 #fbf3e1 4"
            options: [
                { text: "Profile", sprite: "IcnInfo" },
                { text: "Write", sprite: "IcnMail" },
                { text: "Block", sprite: "IcnBlock", isDangerous: true },
                { text: "Evict", sprite: "IcnCancel", reason: "Only the leader may do that" }
            ]
        }
    }
}
