import QtQuick
import Rome

// The menu of less frequent screens, with their names.
Item {
    width: 372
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

        component Entry: Tappable {
            id: entry
            property string sprite
            property bool shown: true
            property string bubble
            property real waitProgress: 1  // elapsed part of a waiting time, from 0 to 1
            visible: shown
            enabled: waitProgress >= 1
            width: rows.width
            height: Style.touch
            background: RowGround { row: entry }
            contentItem: Item {
                Icon {
                    x: 10
                    anchors.verticalCenter: parent.verticalCenter
                    sprite: entry.sprite
                    tint: Style.tyrian
                    size: 46
                }
                Strong {
                    x: 74
                    height: parent.height
                    width: parent.width - x - (entry.bubble ? 44 : 8)
                    markup: entry.text
                    fontSizeMode: Text.HorizontalFit
                    minimumPixelSize: 18
                    elide: Text.ElideRight
                    font.pixelSize: Style.body
                }
                Pip {
                    text: entry.bubble
                    face: Style.urgent
                    isLoud: true
                    anchors {
                        top: undefined
                        verticalCenter: parent.verticalCenter
                        rightMargin: 8
                    }
                }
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
