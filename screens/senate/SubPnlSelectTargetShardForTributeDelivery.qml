import QtQuick
import Rome

// The choice of the suburb that gets the tribute. Each shows how much room its forum has left.
Item {
    id: target

    property string sprite
    property string amount
    property int selectedIndex: -1  // index in `cities`; -1 = none yet
    property string note  // warns that the chosen suburb has no room for the whole tribute
    // The cities in which the player has a suburb: [{ number, name, sprite, fill, text, isFull }]. `fill` is the
    // filled part of the store in the suburb's forum.
    property var cities: []
    property var texts: ({})  // tribute, forum
    signal chosen(int index)

    Row {
        objectName: "txt"
        anchors.horizontalCenter: parent.horizontalCenter
        y: 8
        spacing: 14
        Label {
            markup: target.texts.tribute ?? ""
            height: 60
            color: Style.inkSoft
            font.pixelSize: Style.title
        }
        Icon { sprite: target.sprite; size: 60 }
        Strong { markup: target.amount; height: 60; font.pixelSize: Style.heading }
    }
    Row {
        objectName: "contCities"
        anchors.horizontalCenter: parent.horizontalCenter
        y: 118
        // Shrinks where there are many cities.
        scale: Style.scaleToFit(implicitWidth, parent.width)
        transformOrigin: Item.Top
        spacing: 60
        Repeater {
            model: target.cities.length
            Column {
                id: city
                required property int index
                readonly property var record: target.cities[index] ?? {}
                width: 270
                spacing: 14
                CitySelectorItem {
                    anchors.horizontalCenter: parent.horizontalCenter
                    width: 190
                    sprite: city.record.sprite ?? ""
                    number: city.record.number ?? 0
                    name: city.record.name ?? ""
                    focused: city.index === target.selectedIndex
                    onClicked: target.chosen(city.index)
                }
                Column {
                    objectName: "forumAmount"
                    width: parent.width
                    spacing: 6
                    Label {
                        width: parent.width
                        horizontalAlignment: Text.AlignHCenter
                        fontSizeMode: Text.HorizontalFit
                        markup: target.texts.forum ?? ""
                        color: Style.inkSoft
                        font.pixelSize: Style.small
                    }
                    Progress {
                        width: parent.width
                        height: 20
                        face: city.record.isFull ? Style.clay : Style.laurel
                        fill: city.record.fill ?? 0
                    }
                    Centred {
                        markup: city.record.text ?? ""
                        color: city.record.isFull ? Style.clay : Style.inkSoft
                        font.pixelSize: Style.small
                    }
                }
            }
        }
    }
    Label {
        objectName: "txtNote"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: collect.top; bottomMargin: 10 }
        markup: target.note
        color: Style.clay
    }
    PriceButton {
        id: collect
        objectName: "btnRectangle"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
        width: 360
    }
}
