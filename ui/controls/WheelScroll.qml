import QtQuick

// Lets the mouse wheel scroll a horizontal list. Qt does so only with upright ones.
WheelHandler {
    required property Flickable list

    enabled: list.contentWidth > list.width
    acceptedDevices: PointerDevice.Mouse | PointerDevice.TouchPad
    onWheel: (event) => {
        const first = list.originX - list.leftMargin
        const last = list.originX + list.contentWidth + list.rightMargin - list.width
        const distance = event.angleDelta.y || event.angleDelta.x
        list.contentX = Math.max(first, Math.min(last, list.contentX - distance))
    }
}
