import QtQuick
import Rome

// The senate's tutorial in four pages: above a picture made of the senate's own parts, below an advisor with the text.
SenateFrame {
    id: panel

    property int page
    property var pages: []  // [{ title, text }]
    property string exitText  // on the last page's button
    property string example  // says that the first page's figures are an example
    property var points: ({})  // of the first page: { heading, points, costs }
    property var prices: []  // hourly, of four seats, in rising order
    // The god on the second page: the values of GodButton's `details`, and one more, `texts`
    property var god: ({})
    property string day  // the word "day"
    property var ruling: ({})  // the ruling god: { god, heading, description }
    property var ownSeat: ({})  // { seal, god }: the player's seal and house
    property var chambers: []  // names, from the antechamber to the emperor
    property int ownChamber  // the player's, as an index in `chambers`
    signal turned(int direction)
    signal finished  // the last page's button was tapped

    readonly property var pictures: [pricesOfSeats, activeGod, rulingGod, wayUp]  // of the pages
    readonly property int mars: 4  // number of the god
    readonly property var current: pages[page] ?? {}
    readonly property bool isLastPage: page === pictures.length - 1

    w: 1240
    h: 824
    title: current.title ?? ""
    closable: false

    Rectangle {  // the background: a corner of the hall
        id: stage
        width: parent.width
        height: 440
        gradient: Blend { from: "#efe6d3"; to: "#d6c7a8" }
        border { width: 2; color: Style.bronze }
        Loader {
            objectName: "page" + (panel.page + 1)
            anchors { fill: parent; margins: 2 }
            sourceComponent: panel.pictures[panel.page]
        }
    }
    Advisor {
        anchors { top: stage.bottom; topMargin: 16; left: parent.left; right: parent.right }
        sprite: "AdvisorsSheet/SenatorAdvisor"
        text: panel.current.text ?? ""
        atRight: panel.page === 1 || panel.page === 2  // the two middle pages
        buttonText: panel.isLastPage ? panel.exitText : ""
        onButtonTapped: panel.finished()
    }
    Row {
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: -24
        }
        Repeater {
            model: panel.pictures.length
            PageDot { required property int index; isCurrent: panel.page === index }
        }
    }
    Turn {
        objectName: "btnLeft"
        anchors.horizontalCenter: parent.left
        iconAngle: 180
        enabled: panel.page > 0
        onClicked: panel.turned(-1)
    }
    Turn {
        objectName: "btnRight"
        anchors.horizontalCenter: parent.right
        enabled: !panel.isLastPage
        onClicked: panel.turned(1)
    }

    component Turn: Arrow {
        anchors {
            horizontalCenterOffset: objectName === "btnLeft" ? -40 : 40
            verticalCenter: stage.verticalCenter
        }
        size: 84
    }
    // Returns the height of a step of the hall; the lowest has the index 0.
    function heightOfStep(index) { return 66 + 62 * index }

    component Steps: Item {  // rows of the hall, each a step higher
        id: steps
        property int count: 4
        anchors { fill: parent; margins: 2 }  // a thin strip of the background frames the steps
        Repeater {
            model: steps.count
            Rectangle {
                required property int index
                x: steps.width * index / steps.count
                // Overlaps the next step, so that no gap shows.
                width: steps.width / steps.count + (index < steps.count - 1 ? 1 : 0)
                height: panel.heightOfStep(index)
                anchors.bottom: parent.bottom
                gradient: Blend { from: "#fffdf6"; to: "#dccfb4" }
                Rectangle { width: parent.width; height: 9; color: "#cdb483" }
                Rectangle { width: 2; height: parent.height; color: "#cdb483" }
            }
        }
    }

    Component {
        id: pricesOfSeats  // they rise towards the emperor
        Item {
            Strong {
                anchors { left: pointsSection.left; bottom: pointsSection.top; bottomMargin: 10 }
                markup: panel.example
                color: Style.inkSoft
            }
            PlayerInfoSection {
                id: pointsSection
                x: 40
                width: 330
                anchors.verticalCenter: parent.verticalCenter
                color: Style.paper
                heading: panel.points.heading ?? ""
                points: panel.points.points ?? ""
                costs: panel.points.costs ?? []
            }
            Item {
                x: 420
                width: parent.width - x
                height: parent.height
                Steps {}
                Repeater {  // senators of four houses, the emperor at the end
                    model: [  // values of SenateSeat
                        { god: 3, seal: "Wing #2f5a3a #f4f0e8 1" },
                        { god: 0, seal: "Helm #5c3a1e #ecd39c 5" },
                        { god: 5, seal: "Sun2 #2f4d7a #f1e5cb 2" },
                        { god: panel.mars, seal: "Eagle #72204f #f0cf86 3", ring: 0 }
                    ]
                    Item {
                        id: senator
                        required property int index
                        required property var modelData
                        x: parent.width * (index + 0.5) / 4
                        y: parent.height - panel.heightOfStep(index)
                        SenateSeat {
                            x: -size / 2
                            y: -size - 4
                            size: 104
                            isTaken: true
                            god: senator.modelData.god
                            seal: senator.modelData.seal
                            ring: senator.modelData.ring ?? -1
                        }
                        Amount {
                            anchors {
                                horizontalCenter: parent.left
                                top: parent.top
                                topMargin: 18
                            }
                            layoutDirection: Qt.RightToLeft
                            sprite: "spqr"
                            size: 36
                            markup: panel.prices[senator.index] ?? ""
                            color: Style.tyrian
                        }
                    }
                }
            }
        }
    }
    Component {
        id: activeGod  // the god's button, and how the power with this god grows from day to day
        Item {
            GodButton {
                x: 110
                y: 12
                width: 220
                height: parent.height - 24
                textHeight: 270
                details: panel.god
                texts: panel.god.texts ?? {}
                MouseArea { anchors.fill: parent; hoverEnabled: true }  // the button is only an example
            }
            Column {
                x: 440
                width: parent.width - x - 60
                anchors.verticalCenter: parent.verticalCenter
                spacing: 22
                Repeater {
                    model: [1, 2, 3, 5]  // days
                    Row {
                        id: line
                        required property int modelData
                        readonly property int power: modelData * panel.god.rate
                        spacing: 20
                        Label {
                            width: 110
                            height: 44
                            markup: panel.day + " " + line.modelData
                            color: Style.inkSoft
                            font.capitalization: Font.Capitalize
                        }
                        Progress {
                            width: 400
                            fill: line.power / panel.god.cap
                            anchors.verticalCenter: parent.verticalCenter
                        }
                        Strong {
                            height: 44
                            markup: line.power
                            color: line.power === panel.god.cap ? Style.leaf : Style.ink
                        }
                    }
                }
            }
        }
    }
    Component {
        id: rulingGod  // the ruling god, and the power that this god gives to the player's seat
        Item {
            CurrentGodSection {
                showsTime: false
                x: 80
                y: 4
                width: 420
                god: panel.ruling.god ?? panel.mars
                heading: panel.ruling.heading ?? ""
                description: panel.ruling.description ?? ""
            }
            Icon {
                anchors.centerIn: parent
                sprite: "arrowOuterGlow"
                tint: Style.tyrian
                size: 90
            }
            Column {
                x: parent.width * 0.66
                anchors.verticalCenter: parent.verticalCenter
                spacing: 54
                SenateSeat {
                    anchors.horizontalCenter: parent.horizontalCenter
                    size: 210
                    isTaken: true
                    isOwn: true
                    god: panel.ownSeat.god ?? Gods.none
                    seal: panel.ownSeat.seal ?? ""
                }
                Amount {  // an example of the seat's power
                    anchors.horizontalCenter: parent.horizontalCenter
                    sprite: "IcnCrossedSwordsSENATE"
                    tint: Style.leaf
                    size: 44
                    markup: "215"
                    color: Style.leaf
                    textSize: Style.large
                }
            }
        }
    }
    Component {
        id: wayUp  // from the antechamber to the emperor
        Item {
            Steps { count: 5 }
            Repeater {  // the antechamber, the three chambers, and the emperor's seat
                model: 5
                Item {
                    required property int index
                    readonly property bool isOwn: index === panel.ownChamber
                    readonly property bool isEmperors: index === 4
                    x: parent.width * (index + 0.5) / 5
                    y: parent.height - panel.heightOfStep(index)
                    SenateSeat {
                        x: -size / 2
                        y: -size - 6
                        size: 96
                        isTaken: parent.isOwn || parent.isEmperors
                        isOwn: parent.isOwn
                        god: parent.isOwn ? panel.ownSeat.god ?? Gods.none : panel.mars
                        seal: parent.isOwn ? panel.ownSeat.seal ?? "" : "Sun2 #2f4d7a #f1e5cb 2"
                        ring: parent.isEmperors ? 0 : -1
                        isWithinReach: parent.index === panel.ownChamber + 1
                    }
                    Icon {
                        x: 92
                        y: -116
                        sprite: parent.isEmperors ? "" : "arrowOuterGlow"
                        rotation: -22
                        tint: parent.isOwn ? Style.tyrian : "#b9a582"
                        size: 48
                    }
                    Strong {
                        anchors { horizontalCenter: parent.left; top: parent.top; topMargin: 16 }
                        markup: panel.chambers[parent.index] ?? ""
                        color: parent.isOwn ? Style.tyrian : Style.inkSoft
                        font.pixelSize: Style.body
                    }
                }
            }
        }
    }
}
