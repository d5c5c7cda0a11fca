import QtQuick
import Rome

// The regions in which each of the player's five cities can be, from left to right. A tap on a field explains it and
// offers the permission.
Fader {
    id: panel

    property var regions: []  // [{ name, colour }]
    // For each city and region: { state, price, affordable, bubble }. The states are "here", "permitted", "open" (for
    // sale), "later", "locked", "past" and "" (the city can never be there).
    property var fields: []
    property int cityID: -1  // row of the selected field: PlayerCityData::ID
    property int region: -1  // column of the selected field
    property string romeText  // explains who can live in Rome
    signal chosen
    signal regionTapped(int region)  // explains a region

    // Indices of regions; before the inner Empire there are the newcomers' island and the homeland
    readonly property int innerEmpire: 2
    readonly property int frontier: 4
    readonly property int rome: 5
    readonly property real columnWidth: 256
    readonly property real narrowColumnWidth: 222  // of the regions before the inner Empire
    readonly property real rowHeight: (height - 84) / 5  // one row for each city
    readonly property real margin: 22
    readonly property real xOfInnerEmpire: margin + 520  // leaves room for the cities' numerals
    function soften(colour) {
        return Qt.hsla(colour.hslHue, colour.hslSaturation * 0.55, colour.hslLightness, 1)
    }
    function xOf(region) {
        if (region < innerEmpire) return margin + region * (narrowColumnWidth + 10)
        return xOfInnerEmpire + (region - innerEmpire) * (columnWidth + 10)
    }

    anchors.fill: parent

    Repeater {
        model: panel.regions
        Rectangle {  // the background of a region
            id: land
            required property int index
            required property var modelData
            readonly property bool isBeforeEmpire: index < panel.innerEmpire
            readonly property color softColour: panel.soften(modelData.colour)
            x: panel.xOf(index)
            y: 12
            width: isBeforeEmpire ? panel.narrowColumnWidth : panel.columnWidth
            height: isBeforeEmpire ? 60 + panel.rowHeight : 60 + 5 * panel.rowHeight
            radius: 4
            color: Qt.tint("#fbf5e8", Qt.alpha(softColour, 0.2))
            border { width: Style.hair; color: Qt.darker(softColour, 1.5) }
            Tappable {
                id: head
                objectName: "head" + land.index
                width: parent.width
                height: 60
                onClicked: panel.regionTapped(land.index)
                background: Rectangle {
                    radius: 4
                    color: head.hovered ? Style.lit(land.softColour) : land.softColour
                    border { width: Style.hair; color: Qt.darker(land.softColour, 1.5) }
                    FocusRing { shown: head.visualFocus }
                }
                contentItem: Item {
                    readonly property color ink: land.index >= panel.frontier ? Style.ivory : Style.ink
                    Strong {
                        x: 16
                        width: parent.width - 66
                        height: parent.height
                        fontSizeMode: Text.Fit
                        wrapMode: Text.WordWrap
                        lineHeight: 0.85
                        markup: land.modelData.name
                        color: parent.ink
                        font.pixelSize: Style.body
                    }
                    Rectangle {
                        anchors {
                            right: parent.right
                            rightMargin: 12
                            verticalCenter: parent.verticalCenter
                        }
                        width: 34
                        height: 34
                        radius: 17
                        color: "transparent"
                        border { width: 2; color: parent.ink }
                        Strong {
                            anchors.centerIn: parent
                            markup: "?"
                            color: parent.parent.ink
                            font.pixelSize: Style.small
                        }
                    }
                }
            }
        }
    }
    Repeater {
        model: panel.fields.length
        Item {
            id: cityRow
            required property int index
            y: 72 + index * panel.rowHeight
            height: panel.rowHeight
            Rectangle {  // connects the fields of a city
                readonly property int lastRegion: panel.fields[cityRow.index][panel.rome].state ? panel.rome
                    : panel.frontier
                // Only the first city has fields before the inner Empire.
                x: cityRow.index ? panel.xOfInnerEmpire - 30 : panel.xOf(0) + 100
                width: panel.xOf(lastRegion) + 120 - x
                height: 16
                anchors.verticalCenter: parent.verticalCenter
                color: panel.cityID === cityRow.index ? Style.gold : "#d8ccb4"
                border { width: Style.hair; color: Style.bronze }
            }
            Tag {
                x: panel.xOfInnerEmpire - 52
                anchors.verticalCenter: parent.verticalCenter
                face: panel.cityID === cityRow.index ? Style.tyrian : Style.dusk
                markup: Rich.roman(cityRow.index + 1)
            }
            Repeater {
                // The number only, so that changed fields are updated and not rebuilt
                model: panel.fields[cityRow.index].length
                Loader {
                    id: cell
                    required property int index
                    readonly property var record: panel.fields[cityRow.index][index]
                    active: record.state
                    sourceComponent: Field {
                        cityID: cityRow.index
                        region: cell.index
                        record: cell.record
                    }
                }
            }
        }
    }
    Sheet {  // explains the selected field, with a button for what can be done
        x: panel.margin
        y: 72 + panel.rowHeight + 14
        width: 454
        height: 4 * panel.rowHeight - 14
        objectName: "bigbox"
        Scroll {
            anchors { fill: parent; margins: 18; rightMargin: 6; bottomMargin: 110 }
            spacing: 8
            Strong {
                objectName: "txtHeading"
                width: parent.width
                wrapMode: Text.Wrap
                color: Style.tyrian
                lineHeight: 0.9
            }
            Paragraph { objectName: "txtBody" }
        }
        PriceButton {
            objectName: "btnConfirm"
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 16 }
            face: Style.laurel
        }
    }
    Paragraph {
        x: panel.xOf(panel.rome) + 18
        y: 90
        width: panel.columnWidth - 36
        markup: panel.romeText
        color: Style.inkSoft
        font.pixelSize: Style.small
    }

    component Field: Tappable {
        id: field
        property int cityID
        property int region
        property var record
        readonly property bool isHere: record.state === "here"
        readonly property bool hasPrice: record.state === "open" || record.state === "later"
        readonly property bool isChosen: panel.cityID === cityID && panel.region === region
        enabled: record.state !== "past"
        x: panel.xOf(region) + ((region < panel.innerEmpire ? panel.narrowColumnWidth : panel.columnWidth) - width) / 2
        y: (panel.rowHeight - height) / 2
        width: isHere ? 130
            : hasPrice ? 168
            : 76
        height: isHere ? Math.min(108, panel.rowHeight - 4) : Math.min(76, panel.rowHeight - 12)
        transform: ButtonScale { button: field }
        Bubble { text: field.record.bubble }
        onClicked: {
            panel.cityID = cityID
            panel.region = region
            panel.chosen()
        }
        background: Item {
            Rectangle {
                visible: field.isChosen
                anchors { fill: parent; margins: -6 }
                radius: field.hasPrice || field.isHere ? 12 : width / 2
                color: Style.gold
                opacity: field.isHere ? 0.5 : 1
                border { width: Style.hair; color: Style.bronzeDark }
            }
            Plate {
                anchors.fill: parent
                visible: !field.isHere
                radius: field.hasPrice ? 7 : width / 2
                face: field.record.affordable || field.record.state === "permitted" ? Style.laurel
                    : field.record.state === "open" ? "#e9dcc0"
                    : "#cfc3ae"
            }
            FocusRing { shown: field.visualFocus }
        }
        contentItem: Item {
            Icon {
                anchors.centerIn: parent
                size: field.height + 8
                sprite: field.isHere ? "places/city_5" : ""
            }
            Icon {
                anchors.centerIn: parent
                sprite: field.record.state === "permitted" ? "IcnAccept"
                    : field.record.state === "locked" || field.record.state === "past" ? "icnLock"
                    : ""
                tint: field.record.state === "permitted" ? Style.ivory : Style.inkDisabled
            }
            Loader {
                anchors.centerIn: parent
                active: field.hasPrice
                sourceComponent: Amount {
                    opacity: field.record.state === "open" ? 1 : Style.pale
                    layoutDirection: Qt.RightToLeft
                    sprite: "IcnRelocationPoints"
                    size: 36
                    markup: Rich.shortened(field.record.price)
                    color: field.record.affordable ? Style.ivory : Style.ink
                }
            }
        }
    }
}
