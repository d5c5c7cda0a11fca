import QtQuick
import Rome

// The panel around a seat, with the player's possible actions. The card about its holder always stands at the hall's
// edge, so that seats can be compared and the player's own stays visible.
Fader {
    id: panel

    property point center  // the seat's middle
    property real seatWidth: 96  // in the hall
    property var holder  // { seal, god, power }; undefined for a free seat
    property string name
    property string title  // of the seat
    property int ringOfCircle: -1  // the seat's ring; -1 = it is in a chamber
    property var actions: []  // [{ name, sprite, face, hint, refused }]
    property var costAndYields: []  // [{ sprite, name, details, value, isBad }]
    property bool isDonating  // the player chooses the amount of a donation
    signal tapped(int index)  // index in `actions`, also of refused ones

    anchors.fill: parent

    readonly property real enlargedWidth: Math.max(96, seatWidth)  // a small seat is shown larger
    readonly property real reach: enlargedWidth / 2 + 62  // radius of the dark disc, on whose edge the buttons are
    readonly property real rightX: width - card.width - 136  // x of the card when it is at the right edge
    readonly property bool isCardAtLeft: center.x > rightX - reach - 20
    readonly property bool isInSight: center.x > Style.besideSenate && center.x < width + reach
        && center.y > -reach && center.y < height + reach

    Item {
        objectName: "contButtons"
        visible: panel.isInSight
        x: panel.center.x
        y: panel.center.y
        Rectangle {
            anchors.centerIn: parent
            width: 2 * panel.reach
            height: width
            radius: panel.reach
            color: Qt.alpha(Style.dusk, 0.69)  // darkens the seats around it
            border { width: 5; color: Style.gold }
        }
        SenateSeat {
            anchors.centerIn: parent
            size: panel.enlargedWidth
            isTaken: !!panel.holder
            god: panel.holder?.god ?? -1
            seal: panel.holder?.seal ?? ""
            power: panel.holder?.power ?? ""
            ring: panel.ringOfCircle
        }
        // No Ring: at the screen's edge that moves its buttons, but these belong on the rim of the disc.
        Repeater {
            model: panel.actions
            Medal {
                required property int index
                required property var modelData
                readonly property real degreesBetweenButtons: 54
                readonly property real degrees: (index - (panel.actions.length - 1) / 2) * degreesBetweenButtons
                readonly property real angle: degrees * Math.PI / 180
                objectName: modelData.name
                size: 84
                x: panel.reach * Math.sin(angle) - size / 2
                y: -panel.reach * Math.cos(angle) - size / 2
                sprite: modelData.sprite
                face: modelData.face
                hint: modelData.hint
                isUnavailable: modelData.refused
                onClicked: panel.tapped(index)
            }
        }
    }

    Item {
        id: card
        objectName: "playerInfoCont"
        width: 500
        height: Math.max(yieldColumn.y + yieldColumn.height, person.y + person.height) + 60 + powers.height
        x: panel.isCardAtLeft ? Style.besideSenate + 36 : panel.rightX
        // The card stands beside the seat, but below the counters and above the buttons. In a low window it comes 20
        // pixels closer to the buttons, and covers the counters rather than the buttons. Its heading stays in sight.
        readonly property real lowest: parent.height - height - 150
        readonly property real highest: Math.max(42, Math.min(110, lowest + 20))
        y: Math.max(highest, Math.min(lowest, panel.center.y - height / 2))

        Frame { anchors.fill: parent; ornate: false }
        Heading {
            objectName: "imgHeader"
            anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top }
            text: panel.name
            scale: Math.min(0.86, (parent.width - 150) / implicitWidth)
        }
        ExitButton { objectName: "btnExit" }

        Column {
            id: person
            objectName: "left"
            anchors { left: parent.left; leftMargin: 22; top: parent.top; topMargin: 56 }
            width: 160
            spacing: 6
            UserSealAndSurround {
                objectName: "UserSeal"
                anchors.horizontalCenter: parent.horizontalCenter
                size: 156
                empty: !panel.holder
            }
            Strong {
                objectName: "txtTitle"
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.Wrap
                markup: panel.title
                color: Style.tyrian
                font.pixelSize: Style.small
            }
        }
        GodBanner {
            objectName: "GodBanner"
            x: 18
            y: 40
            visible: (panel.holder?.god ?? -1) >= 0
            god: panel.holder?.god ?? Gods.none
            width: 46
        }
        Column {
            id: yieldColumn
            objectName: "top"
            anchors {
                left: person.right
                leftMargin: 18
                right: parent.right
                rightMargin: 26
                top: parent.top
                topMargin: 52
            }
            Repeater {
                model: panel.costAndYields
                Item {
                    id: gain
                    required property int index
                    required property var modelData
                    width: yieldColumn.width
                    height: Math.max(Style.isLow ? 66 : 80, about.height + (Style.isLow ? 6 : 16))
                    Hairline { visible: gain.index }
                    Icon {
                        anchors.verticalCenter: parent.verticalCenter
                        sprite: gain.modelData.sprite
                        size: 44
                        tint: Style.tyrian
                    }
                    Column {
                        id: about
                        anchors {
                            left: parent.left
                            leftMargin: 58
                            right: parent.right
                            verticalCenter: parent.verticalCenter
                        }
                        Strong {
                            width: parent.width - 72
                            fontSizeMode: Text.HorizontalFit
                            markup: gain.modelData.name
                            font.pixelSize: Style.small
                        }
                        Paragraph {
                            lineHeight: 0.9
                            markup: gain.modelData.details
                            color: gain.modelData.isBad ? Style.clay : Style.inkSoft
                            font.pixelSize: Style.tiny
                        }
                    }
                    Strong {
                        anchors { right: parent.right; top: about.top }
                        markup: gain.modelData.value
                        color: Style.tyrian
                        font.pixelSize: Style.body
                    }
                }
            }
        }
        Sheet {
            objectName: "bottom"
            visible: powers.height
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 22 }
            height: 10 + powers.height
            Facts {
                id: powers
                objectName: "powers"
                anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter }
                lineHeight: Style.isLow ? 42 : 50
            }
        }
    }
    Item {  // the amount of a donation
        objectName: "contDonate"
        visible: panel.isDonating && panel.isInSight
        x: Math.max(Style.besideSenate + 16, Math.min(parent.width - width - 16, panel.center.x - width / 2))
        y: Math.min(parent.height - height - 16, panel.center.y + panel.reach + 22)
        width: 500
        height: 108
        Frame { anchors.fill: parent; ornate: false }
        Row {
            anchors.centerIn: parent
            spacing: 16
            LimitStepper { from: 1; anchors.verticalCenter: parent.verticalCenter }
            Button { objectName: "btnGive"; width: 160 }
        }
    }
}
