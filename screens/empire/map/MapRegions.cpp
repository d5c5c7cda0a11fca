/*
 * Splits the map into a grid of 500 by 500 units, with one canvas layer for each cell and one more
 * for the whole map. Callers pick a layer by the index from of(), while the setters change all
 * layers alike, in view or not.
 */
#include "screens/empire/map/MapRegions.h"

#include "screens/empire/map/GroundShapes.h"

#include <algorithm>

namespace {

constexpr double kWidth = GroundShapes::kWidth / MapRegions::kAcross;
constexpr double kHeight = GroundShapes::kHeight / MapRegions::kDown;
constexpr double kMargin = 80;  // map units; what starts in a region may reach into the next one

}

MapRegions::MapRegions(engine::MapCanvas& canvas, const engine::TexturesPtr& textures)
{
    for (int i = 0; i < kCount; ++i) {
        engine::MapLayer& layer = canvas.addLayer(textures);
        // The integer remainder and division give column and row before the scaling: region 9 is
        // column 3, row 1, so its area without the margin starts at (1500, 500).
        if (i != kWhole)  // the layer without an area is always drawn
            layer.area = QRectF(i % kAcross * kWidth, i / kAcross * kHeight, kWidth, kHeight)
                             .adjusted(-kMargin, -kMargin, kMargin, kMargin);
        layer.offsetsLieOnGround = true;
        m_layers[i] = &layer;
    }
}

size_t MapRegions::of(QPointF point)
{
    const auto clampToCount = [](double position, int count) { return std::clamp(int(position), 0, count - 1); };
    // Points beyond the map count to the nearest region at its rim, so the result is never kWhole.
    return size_t(clampToCount(point.y() / kHeight, kDown) * kAcross + clampToCount(point.x() / kWidth, kAcross));
}

void MapRegions::setOpacity(double opacity)
{
    for (engine::MapLayer* layer : m_layers) layer->opacity = opacity;
}
void MapRegions::setScale(double scale)
{
    for (engine::MapLayer* layer : m_layers) layer->scale = scale;
}
void MapRegions::markChanged()
{
    for (engine::MapLayer* layer : m_layers) ++layer->edition;
}
