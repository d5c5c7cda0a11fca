import QtQuick
import Rome

// The place's owner and defence; below, the attacker, and the points that the player sends to claim or defend the
// place.
Column {
    id: control

    property var page: ({})  // a PlacePage
    // The selected city has sent enough points to capture the place.
    readonly property bool hasEnoughPoints: page.missing < 1

    spacing: 8  // leaves room for three lines of a note

    Side {
        objectName: "def"
        sprite: control.page.owner ? "imgDefence" : "Uncontrolled"
        title: control.page.ownerText ?? ""
        note: control.page.ownerNote ?? ""
        hint: control.page.ownerHint ?? ""
        GodBanner {
            visible: (control.page.god ?? Gods.none) < Gods.none
            god: control.page.god ?? Gods.none
            anchors.verticalCenter: parent.verticalCenter
        }
        Medal {
            objectName: "btnViewOwner"
            visible: !!control.page.owner && !control.page.isOwn
            size: 60
            face: Style.dusk
            sprite: "IcnLocateLegion"
            anchors.verticalCenter: parent.verticalCenter
        }
    }
    Hairline {}
    Side {
        objectName: "att"
        sprite: "IcnSingleSword"
        title: control.page.attack ?? ""
        note: control.page.attackNote ?? ""
        Medal {
            objectName: "btnSendLegion"
            visible: !!control.page.canSendLegion
            size: 60
            face: Style.laurel
            sprite: "IcnLegs"
            anchors.verticalCenter: parent.verticalCenter
        }
        Medal {
            objectName: "btnViewAttacker"
            visible: control.page.attackerShardID > 0
            size: 60
            face: Style.dusk
            sprite: "IcnLocateLegion"
            anchors.verticalCenter: parent.verticalCenter
        }
    }
    Progress {
        visible: !control.page.isOwn
        width: parent.width
        height: 24
        fill: control.page.claimed / (control.page.claimed + control.page.missing) || 0
        face: control.hasEnoughPoints ? Style.laurel : Style.tyrian
    }
    Item {
        objectName: "contIPAndClaim"
        width: parent.width
        height: 84
        // The bar above the map shows the limit; long numbers here would leave the button no room for its text.
        LimitStepper {
            id: amount
            showsLimit: to < 1000
            anchors.verticalCenter: parent.verticalCenter
        }
        PriceButton {
            objectName: "BtnSpendIP"
            anchors {
                left: amount.right
                leftMargin: 10
                right: parent.right
                verticalCenter: parent.verticalCenter
            }
            // Grey once there are enough points, as the next step is the capture
            face: control.hasEnoughPoints && !control.page.isOwn ? Style.stone : Style.tyrian
        }
    }

    component Side: Item {
        id: side
        property string sprite
        property string title
        property string note
        property string hint  // of the note
        default property alias buttons: lastItems.data
        width: control.width
        height: Math.max(64, texts.height)
        Icon {
            id: sign
            sprite: side.sprite
            tint: Style.tyrian
            size: 64
            anchors.verticalCenter: parent.verticalCenter
        }
        Column {
            id: texts
            anchors {
                left: sign.right
                leftMargin: 18
                right: lastItems.left
                rightMargin: 8
                verticalCenter: parent.verticalCenter
            }
            Strong {
                width: parent.width
                elide: Text.ElideRight
                fontSizeMode: Text.HorizontalFit
                markup: side.title
            }
            Paragraph {
                visible: markup
                markup: side.note
                color: Style.inkSoft
                Hint { text: side.hint }
            }
        }
        Row { id: lastItems; spacing: 10; height: parent.height; anchors.right: parent.right }
    }
}
