#include "engine/map/Ground.h"

#include <cmath>

float engine::randomAt(int x, int y)
{
    quint32 n = quint32(x) * 374761393u + quint32(y) * 668265263u;
    n = (n ^ (n >> 13)) * 1274126177u;
    return float((n ^ (n >> 16)) & 0xffff) / 0xffff;
}

double engine::smoothNoise(double x, double y)
{
    const int i = int(std::floor(x));
    const int j = int(std::floor(y));
    const auto ease = [](double t) { return t * t * (3 - 2 * t); };
    const double s = ease(x - i);
    const double t = ease(y - j);
    return (randomAt(i, j) * (1 - s) + randomAt(i + 1, j) * s) * (1 - t) +
           (randomAt(i, j + 1) * (1 - s) + randomAt(i + 1, j + 1) * s) * t;
}

void engine::joinSquares(MapLayer& layer, int columns)
{
    layer.triangles.clear();
    const auto alpha = [&](quint32 corner) { return layer.corners[corner].tint >> 24; };
    const quint32 wide = quint32(columns);
    const quint32 last = quint32(layer.corners.size()) - wide;
    for (quint32 a = 0; a < last; ++a) {
        const quint32 b = a + 1;
        const quint32 c = a + wide;
        const quint32 d = c + 1;
        if (b % wide != 0 && (alpha(a) | alpha(b) | alpha(c) | alpha(d)))
            layer.triangles.insert(layer.triangles.end(), {a, b, c, c, b, d});
    }
}
