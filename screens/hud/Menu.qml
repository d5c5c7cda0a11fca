import QtQuick
import Rome

// The menu of less frequent screens, with their names.
Item {
    width: 400
    height: rows.height + 40

    Frame { anchors.fill: parent; ornate: false }
    Column {
        id: rows
        anchors {
            left: parent.left
            right: parent.right
            verticalCenter: parent.verticalCenter
            margins: 20
        }

        component Entry: ThingRow {
            id: entry
            property bool shown: true
            property string bubble
            visible: shown
            width: rows.width
            implicitHeight: Style.touch
            textMargin: 60
            focusPolicy: Qt.TabFocus  // after a tap the keys still belong to the chat or the map
            Item {
                visible: entry.bubble
                width: 40
                height: 40
                anchors.verticalCenter: parent.verticalCenter
                Bubble { text: entry.bubble; face: Style.urgent; anchors { rightMargin: 0; topMargin: 0 } }
            }
        }
        Entry { objectName: "btnRegisterNow"; sprite: "IcnRegister" }
        Entry { objectName: "btnEpochsScene"; sprite: "IcnGlory" }
        Entry { objectName: "btnSenateScene"; sprite: "IcnSenate" }
        Entry { objectName: "btnAlliance"; sprite: "IcnAlliance" }
        Entry { objectName: "btnLeaderboards"; sprite: "IcnLeaderboards" }
        Entry { objectName: "btnSettings"; sprite: "IcnSettings" }
    }
}
