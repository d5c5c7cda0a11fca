import QtQuick
import Rome

// Lists and advisors.
PanelFrame {
    w: 1820
    h: 980
    title: "Lists and advisors"

    Row {
        spacing: 50
        Column {
            width: 820
            CountedTabs {
                width: 792
                tabs: [
                    { text: "Military", sprite: "IcnBarracks", count: 12 },
                    { text: "Economy", sprite: "IcnCoin", count: 8, bubble: "!" },
                    { text: "Politics", count: 3 },
                    { text: "Gods", reason: "From rank 10" }
                ]
            }
            Sheet {
                width: parent.width
                height: 432
                Column {
                    anchors { fill: parent; margins: 6 }
                    ThingRow {
                        width: parent.width
                        text: "Sell wine to the wharf"
                        note: "80 of 100 amphorae"
                        sprite: "resource_icon_wine"
                        figure: "80 %"
                    }
                    ThingRow {
                        width: parent.width
                        text: "Found an alliance"
                        note: "Done"
                        sprite: "IcnAlliance"
                        isNew: true
                    }
                    ThingRow {
                        width: parent.width
                        text: "March on Capua"
                        note: "Legion II"
                        sprite: "IcnBarracks"
                        chosen: true
                        TimeLeft { seconds: 4210; anchors.verticalCenter: parent.verticalCenter }
                    }
                    ThingRow {
                        width: parent.width
                        text: "Enter the senate"
                        sprite: "IcnSenate"
                        reason: "From rank 20"
                    }
                    ThingRow {
                        width: parent.width
                        text: "Without a picture"
                        note: "A second line"
                        isOwn: true
                        Button {
                            text: "Go"
                            height: 60
                            width: 110
                            face: Style.stone
                        }
                    }
                }
            }
            Item { width: 1; height: 26 }
            Row {
                spacing: 20
                Sheet {
                    width: 400
                    height: 330
                    Rows {
                        anchors.fill: parent
                        emptySprite: "IcnMail"
                        emptyText: "Nobody has written yet"
                        emptyButton: "Write a letter"
                    }
                }
                Sheet { width: 400; height: 330; Rows { anchors.fill: parent; loading: true } }
            }
        }
        Column {
            width: 850
            spacing: 24
            Sheet {
                width: parent.width
                height: 470
                Rows {
                    id: players
                    objectName: "players"
                    anchors { fill: parent; margins: 1 }
                    delegate: PersonRow {
                        required property int index
                        required property var modelData
                        text: modelData.name
                        note: modelData.note
                        seal: modelData.seal
                        rank: modelData.rank
                        god: modelData.god
                        figure: modelData.glory
                        isOwn: modelData.isOwn
                        chosen: index === players.selectedIndex
                    }
                }
            }
            Button { objectName: "btnOwn"; text: "To me"; face: Style.stone }
            Advisor {
                width: parent.width
                name: "Priestess"
                text: "The gods look kindly on Ostia. Build a <b>second shrine</b> and they will stay."
                buttonText: "Show me"
                reveals: true
            }
        }
    }
}
