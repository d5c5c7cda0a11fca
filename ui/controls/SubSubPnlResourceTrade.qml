import QtQuick
import QtQuick.Templates as T
import Rome

// Moves goods between two stores: bought goods go to the left one, sold ones to the right one. Both show the result.
// ui/SubSubPnlResourceTrade.h has the class.
Item {
    id: trade

    property var goods: []  // goods to choose from: [{ sprite, text, hint }]; `text` is the amount
    property int selectedIndex  // index of the chosen goods
    // Each store: { name, sprite, stored, capacity }; capacity 0 is unlimited
    property var leftStore: ({})  // gets the bought goods
    property var rightStore: ({})  // gets the sold goods
    property alias value: slider.value  // amount to sell; below 0 = to buy
    property alias maxBuy: slider.maxBuy
    property alias maxSell: slider.maxSell
    property alias buttonText: button.text
    property alias price: button.amount
    property string refusal  // why nothing can be traded; replaces all else
    property string note  // text above the button: "Your commission: +5", or why no trade is possible
    property real goodsWidth: width  // width of the strip with the goods
    property real limitMargin  // room to the left of the text that a limit is reached
    property int unitsInCargo: 1  // above 1 the slider and the stores show cargoes of this many units
    readonly property string sprite: goods[selectedIndex]?.sprite ?? ""
    signal chosen

    function choose(index) {
        if (index === selectedIndex || index < 0 || index >= goods.length) return
        selectedIndex = index
        chosen()
    }

    implicitWidth: 980
    implicitHeight: 600

    ListView {
        id: strip
        objectName: "ResourceScrollArea"
        // Eight units larger on each side, for the ring around the chosen goods
        x: -8
        y: -8
        width: trade.goodsWidth + 16
        height: 112 + (rail.visible ? 12 : 0)
        leftMargin: 8
        rightMargin: 8
        visible: !trade.refusal
        orientation: ListView.Horizontal
        spacing: Style.gap
        clip: contentWidth > width
        boundsBehavior: Flickable.StopAtBounds
        model: trade.goods.length
        currentIndex: trade.selectedIndex
        highlightMoveDuration: 200
        property bool tapped  // the goods were chosen by a tap: they stay under the finger
        function step(offset) { tapped = false; trade.choose(trade.selectedIndex + offset) }
        // After other choices it scrolls so that the neighbours of the chosen goods are visible, too.
        highlightRangeMode: tapped ? ListView.NoHighlightRange : ListView.ApplyRange
        readonly property real neighbourWidth: 110
        preferredHighlightBegin: neighbourWidth
        preferredHighlightEnd: width - neighbourWidth
        Keys.onLeftPressed: strip.step(-1)
        Keys.onRightPressed: strip.step(1)
        WheelSteps { onTurned: (step) => strip.step(-step) }
        T.ScrollBar.horizontal: ScrollRail { id: rail }
        delegate: GoodsTile {
            required property int index
            readonly property var record: trade.goods[index] ?? {}
            y: 8
            isSmall: true
            sprite: record.sprite ?? ""
            amount: record.text ?? ""
            hint: record.hint ?? ""
            chosen: trade.selectedIndex === index
            onClicked: { strip.tapped = true; trade.choose(index) }
        }
    }
    Item {
        anchors { fill: parent; topMargin: strip.height + 8 }
        visible: !trade.refusal

        TradeStore {
            id: leftContainer
            objectName: "LeftTradeContainer"
            width: Math.min(400, parent.width * 0.4)
            // In a low window the stores make room for the slider, the note and the button.
            height: Math.max(118, Math.min(implicitHeight, button.y - 160))
            unitsInCargo: trade.unitsInCargo
            record: trade.leftStore
            change: -slider.value * trade.unitsInCargo
        }
        TradeStore {
            objectName: "RightTradeContainer"
            anchors.right: parent.right
            width: leftContainer.width
            height: leftContainer.height
            unitsInCargo: trade.unitsInCargo
            record: trade.rightStore
            change: slider.value * trade.unitsInCargo
        }
        Column {  // an arrow in the direction of the trade
            anchors {
                horizontalCenter: parent.horizontalCenter
                verticalCenter: leftContainer.verticalCenter
            }
            scale: Style.scaleToFit(height, leftContainer.height)
            spacing: 6
            Icon {
                objectName: "imgResourceMiddle"
                anchors.horizontalCenter: parent.horizontalCenter
                sprite: trade.sprite
                size: 84
            }
            Icon {
                anchors.horizontalCenter: parent.horizontalCenter
                sprite: "arrowOuterGlow"
                rotation: slider.value < 0 ? 180 : 0
                tint: slider.value < 0 ? Style.laurel : Style.tyrian
                size: 44
                opacity: slider.value ? 1 : 0.2
            }
        }
        TradeSliderControl {
            id: slider
            objectName: "TradeSliderControl"
            // In a low window there is only room for the slider or the reason why nothing can be traded.
            visible: !Style.isLow || !trade.note || maxBuy > 0 || maxSell > 0
            anchors { top: leftContainer.bottom; topMargin: Style.isLow ? 8 : 24; left: parent.left; right: parent.right }
            sprite: trade.unitsInCargo > 1 ? "IcnCargo" : trade.sprite
            readonly property int heightWithHeadings: 100
            hasHeadings: y + heightWithHeadings <= button.y
            readonly property int heightWithMarks: 150
            marks: y + heightWithMarks > button.y ? 0 : 5  // in a low window the button would hide some of them
        }
        Strong {
            objectName: "txtDenariiLimitReached"
            anchors {
                left: parent.left
                right: button.left
                leftMargin: trade.limitMargin
                rightMargin: 20
                verticalCenter: button.verticalCenter
            }
            wrapMode: Text.Wrap
            color: Style.clay
            font.pixelSize: Style.body
        }
        Strong {
            objectName: "txtNote"
            // In a low window it stands beside the slider's heading.
            readonly property bool isBesideHeading: Style.isLow && slider.visible
            visible: !isBesideHeading || slider.hasHeadings
            x: isBesideHeading ? slider.trackMargin : 0
            y: isBesideHeading ? slider.y : button.y - height - 10
            width: parent.width - x
            horizontalAlignment: isBesideHeading ? Text.AlignLeft : Text.AlignRight
            wrapMode: Text.Wrap
            markup: trade.note
            color: slider.value ? Style.leaf : Style.clay
            font.pixelSize: Style.body
        }
        PriceButton {
            id: button
            objectName: "btnDoTrade"
            anchors { right: parent.right; bottom: parent.bottom }
            width: 400
            face: slider.value < 0 ? Style.laurel : Style.tyrian
        }
    }
    Notice { objectName: "ResourceNotSet"; markup: trade.refusal }
}
