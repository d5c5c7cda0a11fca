import QtQuick
import Rome

// What the next level takes, and what is missing.
Fader {
    id: page
    anchors.fill: parent
    // Tells the panel how much height the page needs.
    Binding { target: page.parent; property: "neededHeight"; value: page.neededHeight }

    property string verdict  // whether the upgrade is possible, in a few words
    property bool isGood  // the verdict tells of no obstacle
    property string time  // duration of the upgrade, or the time left
    property string points  // urban points that the next level brings
    property string pointsHint
    property bool showsCards  // cards that shorten the upgrade are shown in place of the goods
    readonly property int maxRows: Style.isLow ? 1 : 2  // of goods in sight; the player scrolls to the others
    readonly property real goodsHeight: showsCards ? (Style.isLow ? 264 : 200)
        : Math.min(maxRows, Math.ceil(grid.count / grid.columns)) * 130
    // The height for all parts of the page
    readonly property real neededHeight: 18 + 46 + (
        note.visible ? note.height + 10 : 0
    ) + goodsHeight

    // Separates this part from the figures above.
    Hairline { visible: page.parent?.y > 0; y: 6 }
    Strong {
        id: header
        objectName: "txtThisNextUpgrade"
        y: 14
        height: 42
        color: Style.tyrian
        font.pixelSize: Style.body
    }
    Strong {
        x: header.implicitWidth + 24
        y: 14
        height: 42
        markup: page.verdict
        color: page.isGood ? Style.leaf : Style.clay
        font.pixelSize: Style.body
    }
    Row {
        anchors.right: parent.right
        y: 14
        spacing: 22
        Strong {
            height: 42
            visible: markup
            markup: page.points
            font.pixelSize: Style.body
            Hint { text: page.pointsHint }
        }
        Strong {
            objectName: "txtUpTime"
            height: 42
            visible: markup
            markup: page.time
            font.pixelSize: Style.body
        }
        Medal {
            objectName: "btnUpgradeCards"
            y: -9
            sprite: "IcnCards"
            size: 60
            face: page.showsCards ? Style.tyrian : Style.dusk
        }
    }
    Scroll {
        id: note
        y: 60
        width: parent.width + Style.rail  // the scroll bar stands beside the text
        height: Style.isLow ? Math.min(96, contentHeight) : contentHeight  // three lines in a low window
        visible: obstacle.markup
        Paragraph { id: obstacle; objectName: "txtNeedsResearch" }
    }
    Item {
        objectName: "pnlHorizontalCards"
        visible: page.showsCards
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        height: page.goodsHeight - 6
    }
    Scroll {
        visible: !page.showsCards
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; rightMargin: -18 }
        height: page.goodsHeight
        Grid {
            id: grid
            objectName: "itemsGrid"
            property Component entry: GoodsTile { pressable: false }
            readonly property int count: children.length
            columns: 8
            spacing: 8
            topPadding: 4
        }
    }
}
