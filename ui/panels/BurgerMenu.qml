import QtQuick
import Rome

Fader {
    anchors.fill: parent
    property bool punches: false

    Item {
        id: menu
        objectName: "menu"

        property bool open
        onOpenChanged: open ? Style.overlay.unfold(menu) : Style.overlay.folded(menu)
        function fold() { open = false }

        width: 85; height: 85
        anchors { right: parent.right; bottom: parent.bottom; margins: 32 }

        Column {  // the ways to other screens; those that are missing leave no gap
            anchors { bottom: parent.top; bottomMargin: 16 }
            spacing: 16
            component Way: Medal { property bool shown: true; visible: shown; enabled: wait >= 1 }
            Way { objectName: "btnEpochsScene"; sprite: "IcnGlory" }
            Way { objectName: "btnSenateScene"; sprite: "IcnSenate" }
            Way { objectName: "btnShardScene"; sprite: "IcnCityview" }
            Way { objectName: "btnEmpireScene"; sprite: "IcnMap" }
        }

        component Entry: Medal {
            property bool shown: true
            property int order: 0  // from the menu button
            size: 75
            face: Style.dusk
            x: menu.open ? -85 - 80 * order : 5
            y: 5
            opacity: menu.open ? 1 : 0
            visible: shown && opacity > 0
            Behavior on x { NumberAnimation { duration: 50 * (order + 2); easing.type: Easing.OutExpo } }
            Behavior on opacity { NumberAnimation { duration: 50 * (order + 1) } }
        }
        Entry { id: alliance; objectName: "btnAlliance"; sprite: "IcnAlliance" }
        Entry { id: ranks; objectName: "btnLeaderboards"; sprite: "IcnLeaderboards"; order: alliance.shown }
        Entry { id: locate; objectName: "btnLocate"; sprite: "IcnForum"; order: alliance.shown + ranks.shown }
        Entry { id: settings; objectName: "btnSettings"; sprite: "IcnSettings"; order: alliance.shown + ranks.shown + locate.shown }

        Medal {
            objectName: "btnMenu"
            sprite: menu.open ? "IcnCancel" : "menu"
            visible: alliance.shown || ranks.shown || locate.shown || settings.shown
            onClicked: menu.open = !menu.open
        }
    }
}
