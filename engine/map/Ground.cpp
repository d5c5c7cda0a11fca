#include "engine/map/Ground.h"

float engine::randomAt(int x, int y)
{
    // A hash: multiplying by large primes spreads neighbouring points over the whole range.
    quint32 hash = quint32(x) * 374761393u + quint32(y) * 668265263u;
    hash = (hash ^ (hash >> 13)) * 1274126177u;
    return float((hash ^ (hash >> 16)) & 0xffff) / 0xffff;
}

void engine::joinSquares(MapLayer& layer, int columns)
{
    layer.triangles.clear();
    const auto alpha = [&](quint32 corner) { return layer.corners[corner].tint >> 24; };
    const quint32 rowLength = quint32(columns);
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
