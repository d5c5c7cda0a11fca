#include "engine/map/Ground.h"

#include "base/PointHash.h"

float engine::randomAt(int x, int y) { return float(hashOfPoint(x, y) & 0xffff) / 0xffff; }

void engine::joinSquares(MapLayer& layer, int columns)
{
    layer.triangles.clear();
    const auto alpha = [&](quint32 corner) { return layer.corners[corner].tint >> 24; };
    const auto rowLength = quint32(columns);
    const quint32 startOfLastRow = quint32(layer.corners.size()) - rowLength;
    for (quint32 first = 0; first < startOfLastRow; ++first) {
        const quint32 right = first + 1;
        const quint32 below = first + rowLength;
        const quint32 belowRight = below + 1;
        const bool isEndOfRow = right % rowLength == 0;
        const bool isVisible = alpha(first) || alpha(right) || alpha(below) || alpha(belowRight);
        if (!isEndOfRow && isVisible)
            layer.triangles.insert(layer.triangles.end(), {first, right, below, below, right, belowRight});
    }
}
