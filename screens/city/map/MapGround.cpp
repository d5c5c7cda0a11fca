/*
 * Fills map layers with ground: a grass mesh, a haze mesh that thickens outwards, circles, and a
 * player's land with its border. The functions share no state and write to the layer they are
 * given. layMeadow(), layHaze() and layOwnGround() clear it first, while the circle functions add
 * to what is there, so a caller that wants several circles in one layer clears it once beforehand.
 * Map coordinates have y growing upwards.
 */
#include "screens/city/map/MapGround.h"

#include "engine/map/Ground.h"
#include "engine/map/Picture.h"
#include "model/shard/Tiles.h"
#include "screens/city/map/CityMapView.h"

#include <algorithm>
#include <cmath>

using engine::smoothNoise;

void layMeadow(engine::MapLayer& layer)
{
    constexpr int kColumns = 61;
    constexpr int kRows = 61;
    // Centred on the map's diamond
    constexpr float kLeft = -7680;
    // Row 30 of 0 to 60 lies at 1264 - 30 * 128 = -2576, the middle that layHaze() uses, and
    // column 30 lies at x = 0. Another count or square size needs new values here.
    constexpr float kTop = 1264;
    constexpr float kSquareWidth = 256;
    constexpr float kSquareHeight = 128;
    constexpr float kTextureSize[] = {1024, 512};  // pixels
    layer.clear();
    for (int row = 0; row < kRows; ++row)
        for (int column = 0; column < kColumns; ++column) {
            const float x = kLeft + float(column) * kSquareWidth;
            const float y = kTop - float(row) * kSquareHeight;
            // The coarse noise makes broad patches and the fine one breaks them up. Offsets such
            // as 40 and 90 read other parts of the noise, so that the patterns don't coincide.
            // With both noises at 1, light is 1.08, hence the cap at 1.0 for the colour channels.
            const float light = 0.90f + 0.13f * smoothNoise(float(column) / 5.3f, float(row) / 5.3f) +
                                0.05f * smoothNoise(float(column) / 1.7f + 40, float(row) / 1.7f);
            const float dry = smoothNoise(float(column) / 7.1f + 90, float(row) / 7.1f + 20);
            const QColor tint = QColor::fromRgbF(std::min(1.0f, light * (0.93f + 0.09f * dry)), std::min(1.0f, light),
                                                 std::min(1.0f, light * (1 - 0.10f * dry)));
            layer.corners.push_back({x, y, 0, 0, 0, x / kTextureSize[0], -y / kTextureSize[1], engine::tint(tint), 0});
        }
    // Relies on the corners lying row by row, kColumns in each.
    engine::joinSquares(layer, kColumns);
    layer.isOpaque = true;
}

void layHaze(engine::MapLayer& layer)
{
    // Centre and half width of the map's diamond
    constexpr float kMiddle = -2576;
    constexpr float kHalf = 5184;
    constexpr int kStep = 192;
    constexpr int kColumns = 73;
    constexpr int kRows = 73;
    layer.clear();
    const auto thickness = [&](float x, float y) {
        // Equal sums form a diamond twice as wide as it is high. At x = 6912 and y = kMiddle this
        // is 6912 / 5184 - 1 = 0.33, which without wisps gives 0.96 before easing.
        const float beyond = (std::abs(x) + 2 * std::abs(y - kMiddle)) / kHalf - 1;  // 0 at the map's edge
        const float wisps =
            0.10f * (smoothNoise(x / 900 + 30, y / 450) - 0.5f) + 0.05f * (smoothNoise(x / 300, y / 150 + 70) - 0.5f);
        // The haze has no visible beginning or end.
        return engine::ease(std::clamp((beyond - 0.045f + wisps) / 0.30f, 0.0f, 1.0f));
    };
    for (int row = 0; row < kRows; ++row)
        for (int column = 0; column < kColumns; ++column) {
            const auto x = float((column - kColumns / 2) * kStep);
            const float y = kMiddle + float((kRows / 2 - row) * kStep);
            layer.corners.push_back(
                {x, y, 0, 0, 0, 0, 0, engine::tint("#e2e8ce", thickness(x, y)), quint32(engine::Shape::Fill)});
        }
    engine::joinSquares(layer, kColumns);
}

void addCircle(engine::MapLayer& layer, QPointF middle, double radius, engine::Shape shape, quint32 tint)
{
    // A tile stands on a corner, so its width on the map is its diagonal: √2 times its side. It is half as high.
    const auto halfWidth = float(radius * engine::kTileWidth / std::sqrt(2.0));
    layer.addOnGround(QVector3D(middle), {halfWidth, 0, 0}, {0, halfWidth / 2, 0}, shape, tint);
}

void layCircle(engine::MapLayer& layer, QPointF middle, double radius, QColor colour)
{
    addCircle(layer, middle, radius, engine::Shape::Disc, engine::tint(colour, 0.14));
    addCircle(layer, middle, radius, engine::ring(0.02), engine::tint(colour, 0.9));
}

void layCircle(engine::MapLayer& layer, const BlockingCircle& circle, QColor colour)
{
    if (circle.radius > 0) layCircle(layer, middleOfGround({circle.x, circle.y}), circle.radius, colour);
}

void layOwnGround(engine::MapLayer& layer, const std::function<bool(IPoint)>& isOwn)
{
    constexpr double kBorderWidth = 7;
    const quint32 light = engine::tint("#e2ffb0", 0.24);
    const quint32 border = engine::tint("#f7d67c", 0.95);
    layer.clear();
    for (const auto [x, y] : allTiles()) {
        if (!isOwn({x, y})) continue;
        const QVector3D low(worldOf(x, y));
        const QVector3D left(worldOf(x - 1, y));
        const QVector3D right(worldOf(x, y - 1));
        const QVector3D high(worldOf(x - 1, y - 1));
        const auto corner = [&](const QVector3D& point) {
            return engine::Corner{point.x(), point.y(), 0, 0, 0, 0, 0, light, quint32(engine::Shape::Fill)};
        };
        layer.quad(corner(high), corner(right), corner(left), corner(low));
        const struct {
            IPoint beyond;
            QVector3D from;
            QVector3D to;
        } sides[] = {
            {{x, y - 1}, high, right}, {{x + 1, y}, right, low}, {{x, y + 1}, low, left}, {{x - 1, y}, left, high}};
        // A side gets a line only where the neighbour isn't own, so two adjoining tiles get six
        // lines, not eight. At the edge of allTiles() this asks about tiles outside it, which
        // isOwn must be able to answer.
        for (const auto& [beyond, from, to] : sides)
            if (!isOwn(beyond)) layer.line(from, to, kBorderWidth, border);
    }
}
