import QtQuick
import Rome

// The editor of the player's seal.
PanelFrame {
    id: panel

    property string design  // of the edited seal
    property var borders: []  // names of their pictures
    property var emblems: []  // names of their pictures
    property var colours: []
    property var partColours: [0, 0, 0]  // the colour of each part, as an index in `colours`; -1 = none of them
    property var parts: []  // names of the three parts: background, border, emblem
    property int openPart  // the part whose colours are shown; -1 = none
    property string name  // the player's name
    property bool holdsInput  // the seal has been changed and not saved
    signal colourTapped(int colourIndex)

    readonly property int numColourRows: colours.length > 14 ? 2 : 1
    readonly property real coloursHeight: numColourRows * (Style.touch + swatches.spacing)

    w: 1400
    h: Math.max(690 + coloursHeight, Math.min(840, maxHeight))

    Rectangle {  // examples of the seal: large, and beside a name
        id: cloth
        width: 440
        anchors { top: parent.top; bottom: buttons.top; bottomMargin: 24 }
        gradient: Blend { from: "#64284a"; to: Style.dusk }
        border { width: Style.hair; color: Style.bronzeDark }
        clip: true

        GoldLine { opacity: 0.5 }
        Icon {
            anchors.centerIn: large
            sprite: "Ornaments/light"
            soft: true
            size: 640
            opacity: 0.35
        }
        Disc {
            id: large
            anchors {
                horizontalCenter: parent.horizontalCenter
                top: parent.top
                topMargin: (parent.height - height - small.height) / 3
            }
            size: Math.min(360, parent.height - small.height - 84)
            rim: 14
            Seal {
                objectName: "SealSprite"
                anchors.centerIn: parent
                size: parent.width - 28
                design: panel.design
            }
        }
        UserSealAndSurround {
            id: small
            anchors {
                horizontalCenter: parent.horizontalCenter
                bottom: parent.bottom
                bottomMargin: large.anchors.topMargin
            }
            size: 72
            seal: panel.design
            name: panel.name
        }
    }
    Sheet {
        anchors {
            left: cloth.right
            leftMargin: 32
            right: parent.right
            top: parent.top
            bottom: buttons.top
            bottomMargin: 24
        }

        component Line: Item {  // a part's name and its choice
            property string name
            default property alias choice: middle.data
            width: parent.width
            height: pots.y / 2
            Strong { x: 32; height: parent.height; markup: parent.name; color: Style.tyrian }
            Item {
                id: middle
                anchors { right: parent.right; rightMargin: 32 }
                width: 536
                height: parent.height
            }
            Hairline { anchors.bottom: parent.bottom }
        }
        Column {
            width: parent.width
            Line {
                name: panel.parts[1] ?? ""
                SealPart {
                    id: border
                    objectName: "border"
                    anchors.centerIn: parent
                    folder: "Borders"
                    options: panel.borders
                }
            }
            Line {
                name: panel.parts[2] ?? ""
                SealPart {
                    objectName: "charge"
                    anchors.centerIn: parent
                    folder: "Icons"
                    options: panel.emblems
                    ground: Style.dusk
                    ink: "#fff"
                }
            }
        }
        Row {  // three paint pots: the player chooses the part to be coloured
            id: pots
            anchors { left: parent.left; right: parent.right; bottom: palette.top }
            height: 108
            Repeater {
                model: panel.parts
                Tappable {
                    id: pot
                    required property int index
                    required property string modelData
                    readonly property bool isOpen: panel.openPart === index
                    width: pots.width / 3
                    height: pots.height
                    onClicked: panel.openPart = isOpen ? -1 : index
                    background: Rectangle {
                        color: pot.isOpen ? Style.chosenRow
                            : pot.hovered ? Style.hoveredRow
                            : "transparent"
                        Rectangle {
                            visible: pot.isOpen
                            width: parent.width
                            height: 5
                            color: Style.tyrian
                        }
                        FocusRing { shown: pot.visualFocus; gap: -2 }
                    }
                    contentItem: Item {
                        Row {
                            anchors.centerIn: parent
                            spacing: 16
                            Disc {
                                size: 64
                                rim: 5
                                face: panel.colours[panel.partColours[pot.index]] ?? Style.stone
                            }
                            Strong {
                                height: 64
                                markup: pot.modelData
                                color: pot.isOpen ? Style.tyrian : Style.ink
                                font.pixelSize: Style.body
                            }
                        }
                    }
                }
            }
        }
        Rectangle {
            id: palette
            objectName: "palettePanel"
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 1 }
            height: 38 + panel.coloursHeight
            color: panel.openPart < 0 ? "transparent" : Style.chosenRow
            Grid {
                id: swatches
                visible: panel.openPart >= 0
                anchors.centerIn: parent
                columns: Math.ceil(panel.colours.length / panel.numColourRows)
                spacing: 6
                Repeater {
                    model: panel.colours
                    Tappable {
                        id: swatch
                        required property int index
                        required property string modelData
                        width: Math.max(24, Math.min(64, Math.floor(768 / swatches.columns) - swatches.spacing))
                        height: Style.touch
                        transform: ButtonScale { button: swatch }
                        onClicked: panel.colourTapped(index)
                        background: Plate {
                            face: swatch.modelData
                            Icon {
                                anchors.centerIn: parent
                                sprite: panel.partColours[panel.openPart] === swatch.index ? "IcnAccept" : ""
                                tint: Style.inkOn(parent.face)
                                size: 36
                            }
                            FocusRing { shown: swatch.visualFocus }
                        }
                    }
                }
            }
        }
    }
    Item {
        id: buttons
        width: parent.width
        height: Style.touch + 8
        anchors.bottom: parent.bottom
        Button { objectName: "btnRevert"; height: parent.height; face: Style.stone }
        Button {
            objectName: "btnSave"
            width: 300
            height: parent.height
            anchors.right: parent.right
        }
    }
}
