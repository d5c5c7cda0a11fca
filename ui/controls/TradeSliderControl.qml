import QtQuick
import Rome

// A slider for amounts: from 0 to maxSell, or with buying to the left of the middle and selling to the right.
// ui/TradeSliderControl.h has the class.
Item {
    id: trade

    property int value  // below 0 = to buy
    property int maxSell: 100
    property int maxBuy
    property bool twoWay: maxBuy > 0
    property int step: 1  // units that a button adds or removes
    property bool inPercent  // the amounts are percentages
    property string buyText  // heading of the left side
    property string sellText  // heading of the right side
    property bool hasHeadings: true  // there is room for the headings
    property string sprite  // sprite of the goods on the handle
    property int marks: 5  // number of marks to tap
    property bool repeats: true  // holding a button down changes the value again and again
    signal moved
    signal pressed  // a button or a mark was tapped

    readonly property color face: value < 0 ? Style.laurel : Style.tyrian
    readonly property int trackMargin: 84  // room for the buttons at both ends
    readonly property int handleWidth: 84  // least width of the handle; large amounts need more

    onMaxSellChanged: if (value > maxSell) set(maxSell)
    onMaxBuyChanged: if (value < -maxBuy) set(-maxBuy)

    function set(amount) {
        const possibleAmount = Math.max(-Math.max(0, maxBuy), Math.min(Math.max(0, maxSell), amount))
        if (possibleAmount === value) return
        value = possibleAmount
        moved()
    }
    // Stops at 0 before changing the side.
    function changeBy(difference) {
        const changesSide = value * (value + difference) < 0
        set(changesSide ? 0 : value + difference)
    }

    function textOf(amount) {
        return inPercent ? Rich.percent(Math.abs(amount)) : Rich.shortened(Math.abs(amount))
    }
    // Returns the handle's position for an amount, from 0 to 1.
    function positionOf(amount) {
        if (!twoWay) return amount / Math.max(1, maxSell)
        return 0.5 + amount / Math.max(1, amount < 0 ? maxBuy : maxSell) / 2
    }
    // Rounds halves to the even neighbour.
    function nearest(exact) {
        exact = Math.fround(exact)  // in single precision 2.4999999999999996 is a half, too
        const below = Math.floor(exact)
        return exact - below === 0.5 ? below + below % 2 : Math.round(exact)
    }
    // Returns the amount at a position of the handle, from 0 to 1.
    function amountAt(position) {
        const share = twoWay ? Math.abs(position - 0.5) * 2 : position  // of the greatest amount on this side
        const buys = twoWay && position < 0.5
        const max = Math.max(0, buys ? maxBuy : maxSell)
        // The last step may be smaller than the others.
        const amount = share > 0.999 ? max : Math.min(max, nearest(share * max / step) * step)
        return buys ? -amount : amount
    }

    implicitWidth: 640
    implicitHeight: track.y + (marks ? 116 : track.height)

    component StepButton: Medal {
        size: 60
        face: Style.dusk
        anchors.verticalCenter: track.verticalCenter
        // After a delay, so that a tap counts once
        autoRepeat: trade.repeats
        autoRepeatDelay: 375
        autoRepeatInterval: 25
    }
    component SideHeading: Label {
        property int side  // -1 buys, 1 sells
        readonly property bool isActive: trade.value * side > 0
        width: parent.width / 2
        color: !isActive ? Style.inkSoft
            : side < 0 ? Style.laurel
            : Style.tyrian
        font.weight: isActive ? Font.DemiBold : Font.Normal
    }

    Row {
        id: headings
        visible: trade.hasHeadings && (trade.buyText || trade.sellText)
        x: trade.trackMargin
        width: parent.width - 2 * trade.trackMargin
        SideHeading { objectName: "txtLeftHeader"; side: -1; markup: trade.buyText }
        SideHeading {
            objectName: "txtRightHeader"
            side: 1
            markup: trade.sellText
            horizontalAlignment: Text.AlignRight
        }
    }
    StepButton {
        objectName: "btnDecrease"
        sprite: "icnMinus"
        enabled: trade.value > -trade.maxBuy
        onClicked: { trade.pressed(); trade.changeBy(-trade.step) }
    }
    StepButton {
        objectName: "btnIncrease"
        sprite: "IcnCross"  // a plus
        anchors.right: parent.right
        enabled: trade.value < trade.maxSell
        onClicked: { trade.pressed(); trade.changeBy(trade.step) }
    }

    Slider {
        id: track
        objectName: "Slider"
        x: trade.trackMargin
        y: headings.visible ? headings.height + 4 : 0
        width: parent.width - 2 * trade.trackMargin
        height: Style.touch
        enabled: trade.maxSell > 0 || trade.maxBuy > 0
        value: trade.positionOf(trade.value)
        face: enabled ? trade.face : Style.disabled
        opacity: 1  // disabled, it looks like its buttons
        padding: 0
        origin: trade.twoWay ? 0.5 : 0
        handleWidth: Math.max(trade.handleWidth, amount.implicitWidth + (trade.sprite ? 28 : 36))
        handleHeight: 56
        onMoved: trade.set(trade.amountAt(value))
        // A drag ends the binding of `value`.
        onPressedChanged: if (!pressed) value = Qt.binding(() => trade.positionOf(trade.value))
        Keys.onLeftPressed: trade.changeBy(-trade.step)
        Keys.onRightPressed: trade.changeBy(trade.step)

        contents: Row {
            id: amount
            anchors.centerIn: parent
            spacing: 8
            Rectangle {
                visible: trade.sprite
                anchors.verticalCenter: parent.verticalCenter
                width: 42
                height: 42
                radius: 21
                color: Style.parchment
                Icon { anchors.centerIn: parent; sprite: trade.sprite; size: 32 }
            }
            Strong {
                objectName: "txtTradeValue"
                markup: trade.textOf(trade.value)
                color: !track.enabled ? Style.inkSoft
                    : trade.value ? Style.ivory
                    : Style.clayLight
                anchors.verticalCenter: parent.verticalCenter
            }
        }
    }
    Repeater {
        id: markRow
        readonly property int numAmounts: Math.floor(trade.maxSell / trade.step) + 1
        // If `marks` marks would leave out only one to three amounts, every amount gets one. Otherwise it would look as
        // if a mark were missing.
        model: !trade.marks ? 0
            : trade.twoWay || numAmounts > trade.marks + 3 ? trade.marks
            : numAmounts
        Tappable {  // a tap sets the mark's amount
            id: mark
            required property int index
            readonly property real position: index / Math.max(1, markRow.count - 1)
            readonly property int amount: trade.amountAt(position)
            visible: amount !== 0 || position === (trade.twoWay ? 0.5 : 0)  // a disabled side has no marks
            width: 84
            height: 44
            readonly property real handleRange: track.width - track.handleWidth
            // At the position of the rounded amount, since few units can't be divided evenly
            x: track.x + track.handleWidth / 2 + trade.positionOf(amount) * handleRange - width / 2
            y: track.y + track.height
            focusPolicy: Qt.NoFocus
            onClicked: { trade.pressed(); trade.set(amount) }
            background: Item {
                Rectangle {
                    anchors.horizontalCenter: parent.horizontalCenter
                    width: 2
                    height: 8
                    color: Style.bronze
                }
            }
            contentItem: Label {
                topPadding: 10
                verticalAlignment: Text.AlignTop
                markup: trade.textOf(mark.amount)
                color: mark.hovered || mark.amount === trade.value ? trade.face : Style.inkSoft
                horizontalAlignment: Text.AlignHCenter
                font.pixelSize: Style.small
            }
        }
    }
}
