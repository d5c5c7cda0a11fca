#include "screens/city/map/MapGround.h"

#include <cmath>

namespace {

float hash(int x, int y)
{
    uint32_t n = uint32_t(x) * 374761393u + uint32_t(y) * 668265263u;
    n = (n ^ (n >> 13)) * 1274126177u;
    return float((n ^ (n >> 16)) & 0xffff) / 0xffff;
}

}

float cloud(float x, float y)
{
    const int i = int(std::floor(x)), j = int(std::floor(y));
    const auto ease = [](float t) { return t * t * (3 - 2 * t); };
    const float s = ease(x - float(i)), t = ease(y - float(j));
    return (hash(i, j) * (1 - s) + hash(i + 1, j) * s) * (1 - t) +
           (hash(i, j + 1) * (1 - s) + hash(i + 1, j + 1) * s) * t;
}

void layMeadow(engine::MapLayer& layer)
{
    constexpr int columns = 61, rows = 61;
    constexpr float left = -7680, top = 1264, width = 256, height = 128;  // centred on the map's diamond
    constexpr float cloth[] = {1024, 512};                                // pixels until the texture repeats
    layer.corners.clear(), layer.triangles.clear();
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const float x = left + float(column) * width, y = top - float(row) * height;
            const float light = .90f + .13f * cloud(float(column) / 5.3f, float(row) / 5.3f) +
                                .05f * cloud(float(column) / 1.7f + 40, float(row) / 1.7f);
            const float dry = cloud(float(column) / 7.1f + 90, float(row) / 7.1f + 20);
            const QColor tint = QColor::fromRgbF(std::min(1.f, light * (.93f + .09f * dry)), std::min(1.f, light),
                                                 std::min(1.f, light * (1 - .10f * dry)));
            layer.corners.push_back({x, y, 0, 0, 0, x / cloth[0], -y / cloth[1], engine::tint(tint), 0});
        }
    for (quint32 row = 0; row + 1 < rows; ++row)
        for (quint32 column = 0; column + 1 < columns; ++column) {
            const quint32 a = row * columns + column, c = a + columns;
            for (quint32 corner : {a, a + 1, c, c, a + 1, c + 1}) layer.triangles.push_back(corner);
        }
    layer.isOpaque = true;
    ++layer.edition;
}
