import QtQuick
import Rome

// A player's seal with rank and other marks. Below a size of 90 the rank is a number instead of an emblem. Parts that
// aren't shown aren't created, which matters in long lists. ui/UserSealAndSurround.h has the class.
Tappable {
    id: person

    property string seal  // design, as in Seal
    property real size: 120
    property int rank  // below 1: unknown, and hidden
    property string leader  // "prefectus" marks the leader of a city, alliance or house, "deputy" the deputies
    property int god: -1  // the player's house, whose banner stands before the name; -1 = no banner
    property string name  // shown on a small plate below the seal
    property bool hasNameBeside  // shows the name beside the seal instead
    property real progress: -1  // progress towards the next rank, from 0 to 1; below 0 there is no ring
    property bool isRankUpDue  // the player can rank up: the ring pulses
    property bool cardsInPlay  // the player has cards in play: a sign at the upper left
    property bool empty  // there is no player in this place

    readonly property bool laurelled: size >= 90 && rank > 0 && !empty  // shows the rank's emblem
    readonly property color metal: leader === "prefectus" ? "#f2c14e"
        : leader === "deputy" ? "#a9cbe8"
        : "#fff"

    implicitWidth: hasNameBeside ? size + plate.width - 10 : Math.max(size, plate.width)
    implicitHeight: round.height + (name && !hasNameBeside ? plate.height + 6 : 0)
    enabled: false  // most seals are only pictures
    focusPolicy: enabled ? Qt.TabFocus : Qt.NoFocus
    transform: ButtonScale { button: person }

    contentItem: Item {
        Item {
            id: round
            x: person.hasNameBeside ? 0 : (parent.width - width) / 2
            width: person.size
            // An empty place is as high as a seal with its wreath, so that they align.
            height: person.laurelled || (person.empty && person.size >= 90) ? person.size * 1.17 : person.size

            Icon { sprite: person.empty ? "Ornaments/empty" : ""; size: person.size; anchors.centerIn: parent }
            Item {
                id: disc
                visible: !person.empty
                anchors.horizontalCenter: parent.horizontalCenter
                y: person.laurelled ? person.size * 0.15 : 0
                width: Math.round(person.laurelled ? person.size * 0.58 : person.size)
                height: width

                FocusRing { shown: person.visualFocus; radius: width / 2 }
                Loader {
                    anchors { fill: parent; margins: 1 - (item?.thickness ?? 0) }  // around the disc
                    active: person.progress >= 0
                    sourceComponent: Arc {
                        thickness: Math.max(6, Math.round(disc.width / 12))
                        color: person.isRankUpDue ? Style.gold : "#93b85c"
                        fill: person.progress
                        Pulse on opacity {
                            running: person.isRankUpDue && Style.hasRecentInput
                            peak: 0.25
                            pause: 10000
                        }
                    }
                }
                Rectangle {  // the border: bronze, but another metal for leaders and deputies
                    anchors.fill: parent
                    radius: width / 2
                    gradient: person.leader ? null : bronze
                    color: person.metal
                    border { width: person.leader ? Style.hair : 0; color: Qt.darker(person.metal, 1.9) }
                }
                Seal {
                    anchors.centerIn: parent
                    design: person.seal
                    size: Math.round(disc.width - 2 * Math.max(3, Math.round(disc.width / 20)))
                }
            }
            Loader {
                y: person.size * 0.05
                active: person.laurelled
                sourceComponent: Item {
                    RankEmblem {
                        width: person.size
                        height: person.size
                        rank: person.rank
                        light: person.metal
                    }
                    Strong {  // the rank as a number, if the emblem is large enough to read it
                        objectName: "txtRank"
                        visible: person.size >= 200
                        x: (person.size - width) / 2
                        y: person.size * 0.747 - height / 2
                        markup: person.rank
                        font.pixelSize: Math.round(person.size * 0.1)
                    }
                }
            }
            component Badge: Icon {
                property int side: 1  // -1 = at the left
                size: Math.round(Math.max(26, disc.width * 0.34))
                x: disc.x + disc.width * (0.5 + side * 0.38) - size / 2
                y: disc.y + disc.width * 0.12 - size / 2
            }
            Badge {
                objectName: "imgLeaderIcon"
                sprite: person.empty || !person.leader ? ""
                    : person.leader === "deputy" ? "Deputy32"
                    : "Leader32"
            }
            Badge {
                objectName: "cardsInPlayIndicator"
                side: -1
                sprite: person.empty || !person.cardsInPlay ? "" : "IcnCards"
            }
            Loader {
                anchors {
                    horizontalCenter: parent.horizontalCenter
                    bottom: parent.bottom
                    bottomMargin: -height * 0.3
                }
                active: person.rank > 0 && !person.laurelled && !person.empty
                sourceComponent: Rectangle {
                    width: Math.max(height * 1.2, number.implicitWidth + 14)
                    height: Math.max(26, person.size * 0.36)
                    radius: height / 2
                    color: Style.dusk
                    border { width: 2; color: Style.bronzeLight }
                    Strong {
                        id: number
                        objectName: "txtRank"
                        anchors.centerIn: parent
                        markup: person.rank
                        color: Style.ivory
                        font.pixelSize: Math.max(22, person.size * 0.28)
                    }
                }
            }
        }
        Loader {
            id: plate
            x: person.hasNameBeside ? round.width - 10 : (parent.width - width) / 2
            y: person.hasNameBeside ? (round.height - height) / 2 : round.height + 6
            z: -1
            active: person.name
            sourceComponent: Rectangle {
                width: words.width + 28
                height: 44
                radius: 4
                color: Style.dusk
                border { width: Style.hair; color: Style.bronze }
                Row {
                    id: words
                    anchors.centerIn: parent
                    spacing: 8
                    GodBanner {
                        visible: person.god >= 0 && person.god < Gods.none
                        bScale: 0  // the smallest
                        god: person.god
                        width: 24
                        anchors.verticalCenter: parent.verticalCenter
                    }
                    Strong {
                        objectName: "txtUserName"
                        markup: person.name
                        color: Style.ivory
                        font.pixelSize: Style.small
                        anchors.verticalCenter: parent.verticalCenter
                    }
                }
            }
        }
    }
    Gradient {
        id: bronze
        GradientStop { position: 0; color: Style.bronzeLight }
        GradientStop { position: 0.5; color: Style.bronze }
        GradientStop { position: 1; color: Style.bronzeDark }
    }
}
