import QtQuick
import Rome

// A ring that fills clockwise from the top.
Canvas {
    id: arc

    property real fill              // from 0 to 1
    property real thickness: 6
    property color color: Style.gold
    property color ground: "#5b3e20"

    onFillChanged: requestPaint()
    onColorChanged: requestPaint()
    onPaint: {
        const pen = getContext("2d")
        const half = width / 2
        const top = -Math.PI / 2
        pen.reset()
        for (const [part, color] of [[1, ground], [fill, arc.color]]) {
            pen.beginPath()
            pen.arc(half, half, half - thickness / 2, top, top + 2 * Math.PI * part)
            pen.lineWidth = color === ground ? thickness : thickness - 2
            pen.strokeStyle = color
            if (part > 0) pen.stroke()
        }
    }
}
