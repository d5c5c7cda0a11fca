import QtQuick
import Rome

// The picture, name and owner of a place on the empire map.
Item {
    id: head

    property var page: ({})  // a PlacePage
    // A stronghold locks the place. The stronghold's picture is shown instead of the house's banner.
    readonly property bool isLocked: page.lockedBy > 0
    readonly property int god: page.god ?? Gods.none
    readonly property bool hasHouse: !isLocked && god < Gods.none
    readonly property bool worksAfterWorldEnd: true  // Fader.cpp: can be tapped after the world's end
    signal copied  // the player has tapped to copy the place's number

    width: parent.width
    height: 130

    MouseArea { anchors.fill: parent; z: 1; onClicked: head.copied() }

    Rectangle {
        anchors.fill: parent
        radius: 3
        border { width: 2; color: Style.bronze }
        gradient: Gradient {
            GradientStop { position: 0; color: "#dbe4cf" }
            GradientStop { position: 0.45; color: "#c3cea2" }
            GradientStop { position: 1; color: "#99a673" }
        }
    }
    Item {  // the landscape behind the picture
        readonly property string kind: head.page.kind ?? ""
        readonly property var sceneOfKind: ({  // unless it has the kind's name
            sacred: "sacredSpaces",
            town: "townsAndVillages",
            village: "townsAndVillages"
        })
        anchors { fill: parent; margins: 2 }
        visible: width > 520 && !head.page.neighbours  // hidden when the texts need the room
        clip: true
        Icon {
            objectName: "imgBanner"
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            readonly property real ratio: 960 / 280  // width to height of the pictures
            size: Math.max(parent.width, parent.height * ratio)
            height: size / ratio
            sprite: parent.kind ? "EmpireCityPanelBanners/" + (parent.sceneOfKind[parent.kind] ?? parent.kind) : ""
            opacity: 0.55
        }
    }
    Icon {
        id: picture
        objectName: "cityImageContainerLeft"
        x: 20
        anchors.verticalCenter: parent.verticalCenter
        size: head.height + 4
        sprite: head.page.sprite ?? ""
    }
    Tag {
        objectName: "imgLevel"
        anchors {
            horizontalCenter: picture.horizontalCenter
            bottom: parent.bottom
            bottomMargin: 8
        }
        markup: head.page.level ?? ""
        Hint { text: head.page.levelHint ?? "" }
    }
    Column {
        anchors {
            left: picture.right
            leftMargin: 20
            right: owner.left
            rightMargin: 12
            verticalCenter: parent.verticalCenter
        }
        // Shrinks the texts if a long sentence below the name makes them too high.
        scale: Style.scaleToFit(height, head.height - 20)
        transformOrigin: Item.Left
        Label {
            width: parent.width
            visible: markup
            fontSizeMode: Text.HorizontalFit
            elide: Text.ElideRight
            markup: head.page.note ?? ""
            color: "#4f5a35"
        }
        Row {
            width: parent.width
            spacing: Style.gap
            Icon {
                id: goods
                sprite: head.page.goods ?? ""
                size: 48
                anchors.verticalCenter: parent.verticalCenter
            }
            Carved {
                objectName: "txtSubheading"
                width: parent.width - (goods.visible ? goods.width + parent.spacing : 0)
                fontSizeMode: Text.HorizontalFit
                elide: Text.ElideRight
                markup: head.page.name ?? ""
            }
        }
        Paragraph {
            visible: markup
            markup: head.page.neighbours ?? ""
            color: "#4f5a35"
        }
    }
    Item {
        id: owner
        z: 2
        anchors { right: parent.right; rightMargin: 20 }
        width: head.isLocked ? stronghold.size
            : head.hasHouse ? banner.width
            : 0
        height: parent.height
        GodBanner {
            id: banner
            objectName: "GodBanner"
            visible: head.hasHouse
            god: head.god
            bScale: 2  // the largest
            width: 78
        }
        Hint { text: head.isLocked ? "" : head.page.house ?? "" }
        Icon {
            id: stronghold
            objectName: "cityImageContainerRight"
            anchors.verticalCenter: parent.verticalCenter
            size: 110
            sprite: head.isLocked ? "places/stronghold_lawless" : ""
        }
        Medal {
            objectName: "btnViewStronghold"
            visible: head.isLocked
            anchors { right: parent.right; rightMargin: -8; bottom: parent.bottom; bottomMargin: 6 }
            size: Style.isLow ? Style.touch : 60
            face: Style.dusk
            sprite: "IcnLocateLegion"
        }
    }
}
