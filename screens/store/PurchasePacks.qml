import QtQuick
import Rome

// The purchase of one kind of pack: its contents, the amount, and what the player has afterwards.
Popup {
    id: purchase

    property var pack: ({})  // { name, sprite, glow, count }

    w: 1240
    h: 650

    CardPackButtonObject {
        id: offered
        x: 56
        anchors.verticalCenter: parent.verticalCenter
        width: 300
        sprite: purchase.pack.sprite ?? ""
        name: purchase.pack.name ?? ""
        glow: purchase.pack.glow ?? "#fff"
        count: purchase.pack.count ?? 0
    }
    Column {
        anchors {
            left: offered.right
            right: parent.right
            verticalCenter: parent.verticalCenter
            margins: 56
        }
        spacing: 22
        Strong { objectName: "txtHeading"; color: Style.tyrian; font.pixelSize: Style.heading }
        Paragraph { objectName: "txtSubHeading" }
        Hairline {}
        Item {
            width: parent.width
            height: 36
            Strong { objectName: "txt1"; font.pixelSize: Style.body }  // asks for the number of packs
            Label { objectName: "txtEach"; anchors.right: parent.right; color: Style.inkSoft }
        }
        LimitStepper { jumps: [10, 100]; showsLimit: false }
        Facts { objectName: "txtChange"; width: parent.width }
        PriceButton { objectName: "btnBuy"; anchors.right: parent.right; width: 400 }
    }
}
