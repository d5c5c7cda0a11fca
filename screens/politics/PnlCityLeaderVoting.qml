import QtQuick
import Rome

// The council of a city: its leader, deputies and citizens, with votes and evictions. For another city there are no
// tabs and no figures.
PanelFrame {
    id: panel

    property string view  // council, citizens or administration
    property bool isForeign
    property var texts: ({})
    property var leader: ({})  // { seal, text, rank, votes, time }; without a seal the city has no leader
    property var deputies: []  // three places, each like `leader`; with `buttonText` if the player leads the city
    signal deputyTapped(int index)
    signal sealTapped(int index)  // 0 is the leader's seal, 1 the first deputy's
    function figuresOf(person) {
        if (!person.seal) return []
        return [{ value: person.rank, name: texts.rank }, { value: person.votes, name: texts.votes }]
    }

    w: 1640
    h: Math.min(880, maxHeight)

    CountedTabs {
        objectName: "TabSystem"
        anchors { left: parent.left; leftMargin: 14; bottom: page.top }
        width: Math.min(implicitWidth, page.width - votesInfo.width - 60)
    }
    Row {
        id: votesInfo
        anchors { right: parent.right; bottom: page.top; bottomMargin: 4; rightMargin: 12 }
        spacing: 36
        NamedFigures { objectName: "votesInfo"; anchors.verticalCenter: parent.verticalCenter }
        GodBanner { objectName: "GodBanner"; anchors.verticalCenter: parent.verticalCenter }
    }

    Sheet {
        id: page
        anchors { fill: parent; topMargin: panel.isForeign ? 24 : 84 }

        Row {
            id: council
            objectName: "CouncilersPanel"
            visible: panel.view === "council"
            anchors { fill: parent; margins: 24; bottomMargin: 56 }
            spacing: 24

            Plate {  // the leader's place stands out
                id: leaderPlate
                objectName: "LeaderCont"
                width: 430
                height: parent.height
                Column {
                    anchors.centerIn: parent
                    width: parent.width - 40
                    spacing: Style.gap
                    Carved {
                        objectName: "txtPrefectus"
                        width: parent.width
                        horizontalAlignment: Text.AlignHCenter
                        markup: panel.texts.leader ?? ""
                        color: Style.gold
                        capitals: true
                        bottomPadding: 20  // for the star on the seals of high ranks
                        font { pixelSize: Style.title; letterSpacing: 3 }
                        Hint { text: panel.texts.leaderDuties ?? "" }
                    }
                    OfficeSeal {
                        anchors.horizontalCenter: parent.horizontalCenter
                        size: Math.min(290, (page.height - 360) / 1.17)  // with its wreath a seal is 1.17 times as high
                        person: panel.leader
                        onClicked: panel.sealTapped(0)
                    }
                    Strong {
                        objectName: "txtName"
                        width: parent.width
                        horizontalAlignment: Text.AlignHCenter
                        fontSizeMode: Text.HorizontalFit
                        markup: panel.leader.text ?? ""
                        color: Style.ivory
                        font.pixelSize: Style.heading
                    }
                    NamedFigures {
                        visible: items.length
                        anchors.horizontalCenter: parent.horizontalCenter
                        centred: true
                        color: Style.ivory
                        nameColour: Style.gold
                        items: panel.figuresOf(panel.leader)
                    }
                    Centred {
                        objectName: "txtTimeInPower"
                        markup: panel.leader.time ?? ""
                        color: Style.gold
                        font.pixelSize: Style.small
                    }
                }
            }
            Repeater {
                model: panel.deputies.length
                Rectangle {
                    id: deputy
                    required property int index
                    readonly property var person: panel.deputies[index] ?? {}
                    width: (council.width - leaderPlate.width) / panel.deputies.length - council.spacing
                    height: parent?.height ?? 0
                    radius: 5
                    color: person.seal ? Style.paper : "transparent"
                    border { width: Style.hair; color: Style.bronze }
                    Column {
                        anchors {
                            left: parent.left
                            right: parent.right
                            verticalCenter: parent.verticalCenter
                            margins: 20
                            verticalCenterOffset: -46
                        }
                        spacing: 14
                        Centred {
                            markup: panel.texts.deputy ?? ""
                            color: Style.inkSoft
                            Hint { text: panel.texts.deputyDuties ?? "" }
                        }
                        OfficeSeal {
                            anchors.horizontalCenter: parent.horizontalCenter
                            size: Math.min(200, page.height - 400)
                            number: deputy.index + 1
                            person: deputy.person
                            onClicked: panel.sealTapped(number)
                        }
                        Strong {
                            width: parent.width
                            horizontalAlignment: Text.AlignHCenter
                            wrapMode: Text.Wrap
                            markup: deputy.person.text ?? ""
                            color: deputy.person.seal ? Style.ink : Style.inkSoft
                            font.pixelSize: deputy.person.seal ? Style.title : Style.body
                        }
                        NamedFigures {
                            visible: items.length
                            anchors.horizontalCenter: parent.horizontalCenter
                            centred: true
                            items: panel.figuresOf(deputy.person)
                        }
                    }
                    Button {
                        anchors {
                            left: parent.left
                            right: parent.right
                            bottom: parent.bottom
                            margins: 20
                        }
                        visible: text
                        face: deputy.person.seal ? Style.stone : Style.tyrian
                        text: deputy.person.buttonText ?? ""
                        sent: !!deputy.person.isSent
                        onClicked: panel.deputyTapped(deputy.index)
                    }
                }
            }
        }
        CellTable {
            objectName: "CitizensPanel"
            visible: panel.view === "citizens"
            anchors { fill: parent; margins: 1; topMargin: 12 }
            columns: [
                { title: panel.texts.player, kind: "person", cell: "person" },
                { title: panel.texts.house, kind: "god", cell: "god", width: 150 },
                { title: panel.texts.rank, cell: "rank", width: 130, right: true },
                { title: panel.texts.votesWithCap, cell: "votes", width: 260, right: true },
                { kind: "segments", cell: "buttons", width: 440 }
            ]
        }
        CellTable {
            objectName: "AdministrationPanel"
            visible: panel.view === "administration"
            anchors { fill: parent; margins: 1; topMargin: 12; bottomMargin: 56 }
            columns: [
                { title: panel.texts.player, kind: "person", cell: "person" },
                { title: panel.texts.activity, cell: "activity", width: 180 },
                { title: panel.texts.rank, cell: "rank", width: 130, right: true },
                { cell: "eviction", width: 520, drawing: evictionCell },
                { kind: "segments", cell: "buttons", width: 300 }
            ]
        }
        Label {
            visible: panel.view !== "citizens"
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 12 }
            horizontalAlignment: Text.AlignHCenter
            fontSizeMode: Text.HorizontalFit
            markup: (panel.view === "council" ? panel.texts.howToLead : panel.texts.away) ?? ""
            color: Style.inkSoft
            font.pixelSize: Style.small
        }
    }

    Component {  // the state of an eviction: the votes for it, and when it happens
        id: evictionCell
        Item {
            id: eviction
            readonly property var record: parent.cell
            Item {  // outside the row, which would place the hint beside the icons
                anchors.fill: votes
                Hint { text: votes.visible ? panel.texts.evictionVotes ?? "" : "" }
            }
            Row {
                id: votes
                objectName: "evictionVotes"
                visible: (eviction.record?.voterIcons ?? []).length
                x: 40
                anchors.verticalCenter: parent.verticalCenter
                spacing: 4
                Repeater {
                    model: 4  // the leader and three deputies can vote
                    Item {
                        required property int index
                        readonly property string voterIcon: eviction.record?.voterIcons?.[index] ?? ""
                        width: 34
                        height: 34
                        Icon { anchors.centerIn: parent; sprite: parent.voterIcon; size: 34 }
                        Rectangle {
                            anchors.centerIn: parent
                            visible: !parent.voterIcon
                            width: 24
                            height: 24
                            radius: 12
                            color: "transparent"
                            border { width: 2; color: Style.bronze }
                        }
                    }
                }
            }
            readonly property bool isRunning: (eviction.record?.until ?? 0) > 0
            Strong {
                visible: eviction.isRunning && !remaining.visible
                anchors {
                    right: parent.right
                    rightMargin: 16
                    verticalCenter: parent.verticalCenter
                }
                markup: panel.texts.evicted ?? ""
                color: Style.clay
            }
            TimeLeft {
                id: remaining
                objectName: "txtEvictionTime"
                visible: eviction.isRunning && seconds > 0
                anchors {
                    right: parent.right
                    rightMargin: 16
                    verticalCenter: parent.verticalCenter
                }
                until: eviction.record?.until ?? 0
                sentence: panel.texts.evictionIn ?? "%1"
                sprite: ""
                color: Style.clay
            }
        }
    }
}
