import QtQuick
import Rome

// A ring that fills clockwise from the top.
Canvas {
    id: arc

    property real fill  // from 0 to 1
    property real thickness: 6
    property color color: Style.gold
    property color ground: Style.bronzeDark  // colour of the part that isn't filled, and of the edges

    onFillChanged: requestPaint()
    onColorChanged: requestPaint()
    onPaint: {
        const pen = getContext("2d")
        const middle = width / 2
        const topAngle = -Math.PI / 2
        function drawArc(share, colour, lineWidth) {
            if (share <= 0) return
            pen.beginPath()
            pen.arc(middle, middle, middle - thickness / 2, topAngle, topAngle + 2 * Math.PI * share)
            pen.lineWidth = lineWidth
            pen.strokeStyle = colour
            pen.stroke()
        }
        pen.reset()
        drawArc(1, ground, thickness)
        drawArc(fill, arc.color, thickness - 2)
    }
}
