import QtQuick
import Rome

// Asks whether a legion marches as a friend, who defends the place, or as an enemy.
PanelFrame {
    id: panel

    property string friendText
    property string enemyText
    // Why the legion can't march as a friend or enemy; empty = it can.
    property string friendReason
    property string enemyReason
    property string duration
    property var texts: ({})  // friend, enemy, time
    readonly property var sides: [
        {
            name: "btnFriend",
            text: texts.friend ?? "",
            sprite: "Things/tactics",
            face: Style.laurel,
            sky: "#dfe8cf",
            description: friendText,
            reason: friendReason
        },
        {
            name: "btnEnemy",
            text: texts.enemy ?? "",
            sprite: "Things/swords",
            face: Style.clay,
            sky: "#f3d9cc",
            description: enemyText,
            reason: enemyReason
        }
    ]
    signal chosen(int side)  // 0 = friend, 1 = enemy

    w: 1060
    h: 630

    Row {
        id: choices
        objectName: "Messages"
        anchors {
            left: parent.left
            right: parent.right
            top: parent.top
            bottom: time.top
            bottomMargin: 22
        }
        spacing: 28
        Repeater {
            model: 2
            Tappable {
                id: choice
                required property int index
                readonly property var record: panel.sides[index] ?? {}
                readonly property color face: record.reason ? Style.disabled : record.face
                objectName: record.name
                width: (choices.width - choices.spacing) / 2
                height: choices.height
                transform: ButtonScale { button: choice }
                reasonInHint: record.reason
                onClicked: record.reason ? Refusal.show(choice, record.reason) : panel.chosen(index)
                background: TileGround {
                    tile: choice
                    border {
                        width: choice.hovered ? 3 : 2
                        color: choice.hovered ? choice.face : Style.bronze
                    }
                    Rectangle {
                        anchors {
                            left: parent.left
                            right: parent.right
                            top: parent.top
                            margins: 3
                        }
                        height: 196
                        radius: 3
                        color: choice.record.sky
                    }
                }
                contentItem: Item {
                    Icon {
                        anchors.horizontalCenter: parent.horizontalCenter
                        y: 34
                        sprite: choice.record.sprite
                        tint: choice.face
                        size: 134
                    }
                    Centred {
                        objectName: "txtMessage"
                        x: 30
                        y: 222
                        width: parent.width - 60
                        markup: choice.record.description
                    }
                    Plate {
                        anchors {
                            left: parent.left
                            right: parent.right
                            bottom: parent.bottom
                            margins: 22
                        }
                        height: 80
                        face: choice.hovered ? Style.lit(choice.face) : choice.face
                        pressed: choice.down
                        Strong {
                            anchors.centerIn: parent
                            markup: choice.record.text
                            color: choice.record.reason ? Style.inkDisabled : Style.ivory
                        }
                    }
                }
            }
        }
    }
    Row {
        id: time
        objectName: "timeBox"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
        height: 44
        spacing: Style.gap
        Icon {
            sprite: "IcnLegs"
            tint: Style.inkSoft
            size: 34
            anchors.verticalCenter: parent.verticalCenter
        }
        Label { markup: panel.texts.time ?? ""; height: parent.height; color: Style.inkSoft }
        Strong { objectName: "txtTime"; markup: panel.duration; height: parent.height }
    }
}
