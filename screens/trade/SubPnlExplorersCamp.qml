import QtQuick
import Rome

// The collectors' compound: the number of collectors, or where each of them is.
Fader {
    id: camp

    property bool isTracking  // shows where they are instead of training them
    property int count
    property int maxCount  // places for collectors
    property string howToText  // explains how they are sent
    property var sources: []  // the towns and villages where they collect: [{ sprite, text }]
    property var hints: ({})  // texts, with the keys look and callBack
    readonly property int maxShownPlaces: 8  // places for collectors that fit into a row
    // Places before this index are left out of the row, so that two free ones fit behind the player's collectors.
    readonly property int firstShownPlace: Math.max(0, Math.min(count - maxShownPlaces + 2, maxCount - maxShownPlaces))

    anchors.fill: parent

    Balance { visible: !camp.isTracking }
    Item {
        objectName: "pnlRecruit"
        visible: !camp.isTracking
        anchors.fill: parent
        Column {
            id: texts
            width: parent.width
            spacing: 10
            Strong {
                objectName: "txtPurpose"
                width: parent.width
                wrapMode: Text.Wrap
                color: Style.tyrian
            }
            Paragraph { markup: camp.howToText }
            Row {
                width: parent.width
                spacing: 20
                Repeater {
                    model: camp.sources
                    Row {
                        required property var modelData
                        width: (camp.width - 20) / 2
                        spacing: Style.gap
                        Icon { sprite: parent.modelData.sprite; size: 84 }
                        Paragraph {
                            width: parent.width - 96
                            anchors.verticalCenter: parent.verticalCenter
                            markup: parent.modelData.text
                            color: Style.inkSoft
                            font.pixelSize: Style.small
                        }
                    }
                }
            }
        }
        Row {
            id: places
            anchors {
                horizontalCenter: parent.horizontalCenter
                bottom: total.top
                bottomMargin: 18
            }
            spacing: 16
            Repeater {
                model: Math.min(camp.maxCount, camp.maxShownPlaces)
                Rectangle {  // a place: taken, the next one, or free
                    id: slot
                    required property int index
                    readonly property int place: camp.firstShownPlace + index
                    readonly property bool isTaken: place < camp.count
                    readonly property bool isNext: place === camp.count
                    readonly property real slenderness: 1.4  // height divided by width
                    width: Math.min(
                        130,
                        (camp.width - (camp.maxShownPlaces - 1) * places.spacing) / camp.maxShownPlaces,
                        (total.y - texts.height - 36) / slenderness
                    )
                    height: width * slenderness
                    radius: 6
                    color: isTaken ? Style.paperLit : "transparent"
                    border { width: isNext ? 3 : Style.hair; color: isNext ? Style.laurel : Style.bronze }
                    Icon {
                        anchors.centerIn: parent
                        sprite: slot.isTaken ? "" : "IcnForager"
                        tint: slot.isNext ? Style.laurel : "#c9bb9f"
                        size: parent.width * 0.84
                        opacity: slot.isNext ? 0.6 : 1
                    }
                    Landscape {
                        visible: slot.isTaken
                        anchors { fill: parent; margins: 1 }
                        Icon {
                            anchors {
                                horizontalCenter: parent.horizontalCenter
                                horizontalCenterOffset: -size * 0.06
                                bottom: parent.bottom
                            }
                            sprite: "AdvisorsSheet/TaxCollector"
                            size: parent.height * 0.88
                        }
                    }
                }
            }
        }
        Row {
            id: total
            anchors { horizontalCenter: parent.horizontalCenter; bottom: buy.top; bottomMargin: 16 }
            spacing: Style.gap
            Strong {
                id: figure
                objectName: "NumExplorers"
                markup: Rich.outOf(camp.count, camp.maxCount)
                font.pixelSize: Style.large
            }
            Label {
                objectName: "txtCollectors"
                anchors.baseline: figure.baseline
                color: Style.inkSoft
                font.pixelSize: Style.title
            }
        }
        Paragraph {
            objectName: "TextContainer2"
            anchors {
                left: parent.left
                right: buy.left
                rightMargin: 24
                verticalCenter: buy.verticalCenter
            }
            color: Style.inkSoft
        }
        PriceButton {
            id: buy
            objectName: "btnBuyExplorer"
            anchors { right: parent.right; bottom: parent.bottom }
            width: 400
            face: Style.laurel
        }
    }
    Rows {
        objectName: "pnlTrack"
        visible: camp.isTracking
        anchors.fill: parent
        delegate: ThingRow {
            id: row
            required property int index
            required property var modelData
            height: 104
            hoverEnabled: false
            striped: index % 2
            sprite: modelData.sprite
            text: modelData.task
            note: modelData.place
            Medal {
                objectName: "btnSquare2"
                visible: row.modelData.canCallBack
                size: 64
                sprite: "IcnBlock"
                face: Style.clay
                hint: camp.hints.callBack ?? ""
                anchors.verticalCenter: parent.verticalCenter
                onClicked: row.list.act(row.index, "call")
            }
            Medal {
                objectName: "btnSquare1"
                visible: row.modelData.canLook
                size: 64
                sprite: "IcnEye"
                face: Style.dusk
                hint: camp.hints.look ?? ""
                anchors.verticalCenter: parent.verticalCenter
                onClicked: row.list.act(row.index, "look")
            }
            TimeLeft {
                visible: row.modelData.isAway
                width: 190
                until: row.modelData.until
                anchors.verticalCenter: parent.verticalCenter
            }
        }
    }
}
