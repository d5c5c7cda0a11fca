import QtQuick
import Rome

// The seven houses: their gods stand in a row that can be turned, the chosen one in a niche. If the player isn't
// joining a house, the alliances without one have a place of their own after the gods.
Item {
    id: panel

    property bool isJoining  // the player chooses a house to join; else one to look at
    // [{ sprite, name, description, figures, buttonText, reason, isSent }], in the order of the gods
    property var houses: []
    property alias god: album.currentIndex
    readonly property var house: houses[god] ?? {}
    signal buttonTapped

    function jumpTo(index) { album.turnTo(index, /*isInstant=*/true) }

    Item {  // the temple
        anchors {
            left: parent.left
            right: parent.right
            top: parent.top
            bottom: stepper.top
            bottomMargin: 16
        }
        clip: true

        Rectangle {
            anchors.fill: parent
            gradient: Blend {
                from: Qt.tint(houseBanner.colour, "#60fffaf0")
                to: Qt.tint(houseBanner.colour, "#d0fffaf0")
            }
        }
        Niche {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 20
            width: parent.height * 0.82
            height: parent.height
            dye: houseBanner.colour
        }
        Rectangle {  // the floor
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
            height: 56
            gradient: Blend { from: Style.paper; to: "#d8cbb2" }
            Hairline { height: 2; opacity: 1 }
        }
        AlbumFlow {
            id: album
            objectName: "GodsAlbumFlow"
            readonly property real godHeight: height - 24
            anchors { fill: parent; bottomMargin: 18 }
            items: panel.houses
            path: Path {  // the neighbours keep a distance to the niche
                startX: 0
                startY: album.height - album.godHeight / 2
                PathAttribute { name: "godScale"; value: 0.3 }
                PathLine { x: album.width * 0.24; relativeY: 0 }
                PathPercent { value: 0.3 }
                PathAttribute { name: "godScale"; value: 0.66 }
                PathLine { x: album.width * 0.5; relativeY: 0 }
                PathPercent { value: 0.5 }
                PathAttribute { name: "godScale"; value: 1 }
                PathLine { x: album.width * 0.76; relativeY: 0 }
                PathPercent { value: 0.7 }
                PathAttribute { name: "godScale"; value: 0.66 }
                PathLine { x: album.width; relativeY: 0 }
                PathPercent { value: 1 }
                PathAttribute { name: "godScale"; value: 0.3 }
            }
            delegate: Icon {
                required property int index
                size: album.godHeight
                width: size * 0.72
                sprite: Gods.portrait(index)
                scale: PathView.godScale ?? 1
                transformOrigin: Item.Bottom
                z: scale
                TapHandler { onTapped: album.currentIndex = parent.index }
            }
        }
    }

    Row {
        id: stepper
        objectName: "Stepper"
        readonly property bool worksAfterWorldEnd: true  // as the list above it
        anchors { horizontalCenter: parent.horizontalCenter; bottom: foot.top; bottomMargin: 8 }
        spacing: 24
        Arrow {
            objectName: "btnLeft"
            iconAngle: 180
            size: 64
            anchors.verticalCenter: parent.verticalCenter
            onClicked: album.decrementCurrentIndex()
        }
        Item {  // wide enough for the longest name, so that the arrows don't move
            width: 660
            height: 79
            Row {
                anchors.centerIn: parent
                scale: Style.scaleToFit(implicitWidth, parent.width)
                spacing: 20
                GodBanner { id: houseBanner; objectName: "GodBanner"; god: panel.god }
                Carved {
                    objectName: "txtStepper"
                    height: houseBanner.height
                    markup: panel.house.name ?? ""
                    color: Style.tyrian
                    font.pixelSize: Style.large
                }
            }
        }
        Arrow {
            objectName: "btnRight"
            size: 64
            anchors.verticalCenter: parent.verticalCenter
            onClicked: album.incrementCurrentIndex()
        }
    }

    Item {
        id: foot
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 28 }
        height: 80
        NamedFigures {
            id: figures
            objectName: "texts"
            anchors.verticalCenter: parent.verticalCenter
            items: panel.house.figures ?? []
        }
        Centred {
            objectName: "txtGodDescription"
            anchors.centerIn: parent
            width: parent.width - 2 * Math.max(figures.width, houseButton.width) - 48
            height: parent.height + 16
            fontSizeMode: Text.Fit
            // The reason for a refusal is more important than the god's description.
            markup: panel.house.reason || (panel.house.description ?? "")
            color: panel.house.reason ? Style.clay : Style.inkSoft
            font.italic: !panel.house.reason
        }
        PriceButton {  // costs nothing, but explains a refusal when it is tapped
            id: houseButton
            objectName: "btn1"
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            worksAfterWorldEnd: !panel.isJoining
            face: panel.isJoining ? Style.laurel : Style.tyrian
            text: panel.house.buttonText ?? ""
            reason: panel.house.reason ?? ""
            sent: !!panel.house.isSent
            onPaid: panel.buttonTapped()
        }
    }
}
