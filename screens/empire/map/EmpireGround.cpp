#include "screens/empire/map/EmpireGround.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "client/empire/EmpireViewEnums.h"
#include "engine/AssetFile.h"
#include "model/empire/MapDefinition.h"
#include "screens/empire/map/EmpireZoom.h"
#include "screens/empire/map/GroundCorners.h"

#include <cmath>
#include <future>

using engine::Corner;
using engine::MapLayer;
using engine::Shape;
using engine::tint;

namespace {

constexpr double kWidth = GroundShapes::kWidth;
constexpr double kHeight = GroundShapes::kHeight;
constexpr double kWaveSize = 160;  // size of the repeated texture in map units

/// A level of detail. Far away the land has fewer corners; what is left out is smaller than a pixel.
struct Detail {
    double below;      // used while the view's height is below this, in map units
    double tolerance;  // how far a simplified line may differ, in map units
};
constexpr Detail kDetails[] = {{450, 0}, {1000, 0.5}, {1e9, 1.2}};

/// Covers the drawn world, and what the camera sees beyond it, with one quad.
void cover(MapLayer& layer, const std::function<Corner(QPointF)>& cornerAt)
{
    layer.quad(cornerAt({-kOuterMargin, kHeight + kOuterMargin}),
               cornerAt({kWidth + kOuterMargin, kHeight + kOuterMargin}), cornerAt({-kOuterMargin, -kOuterMargin}),
               cornerAt({kWidth + kOuterMargin, -kOuterMargin}));
}

/// Loads a single picture of the whole world: like a repeated one, but for two settings.
engine::TexturesPtr loadWorldPicture(std::string_view name)
{
    const engine::TexturesPtr picture = engine::loadRepeatingTexture(engine::assetFile(name));
    picture->front()->repeats = false;
    picture->front()->hasSmallerCopies = false;
    return picture;
}

/// Makes the shapes for all levels of detail in parallel, the finest first.
std::vector<std::unique_ptr<GroundShapes>> makeShapes(const MapDefinition& map)
{
    std::vector<std::future<std::unique_ptr<GroundShapes>>> futures;
    for (const Detail& detail : kDetails)
        futures.push_back(std::async(
            std::launch::async, [&map, &detail] { return std::make_unique<GroundShapes>(map, detail.tolerance); }));
    std::vector<std::unique_ptr<GroundShapes>> shapes;
    for (auto& future : futures) shapes.push_back(future.get());
    return shapes;
}

}

EmpireGround::EmpireGround(engine::MapCanvas& canvas, const MapDefinition& map)
    : m_shapes(makeShapes(map)),
      m_colours(zones().size(), Qt::transparent),
      m_sea(canvas.addLayer(loadWorldPicture("empire/depths.jpg"))),
      m_waves(canvas.addLayer(engine::loadRepeatingTexture(engine::assetFile("empire/waves.png")))),
      m_land(layLand(canvas)),
      m_rivers(canvas),
      m_zoneLines(canvas.addLayer()),
      m_dusk(canvas.addLayer()),
      m_outline(canvas.addLayer())
{
    m_sea.isOpaque = true;
    cover(m_sea, [](QPointF point) { return worldCorner(point); });
    cover(m_waves, [](QPointF point) { return repeatingCorner(point, kWaveSize); });
    drawDusk();
    m_outline.offsetsLieOnGround = m_zoneLines.offsetsLieOnGround = true;
}

std::vector<std::unique_ptr<LandLayers>> EmpireGround::layLand(engine::MapCanvas& canvas) const
{
    const engine::TexturesPtr land = loadWorldPicture("empire/lands.jpg");
    const engine::TexturesPtr grass = engine::loadRepeatingTexture(engine::assetFile("empire/grass.png"));
    std::vector<std::unique_ptr<LandLayers>> layers;
    for (const auto& shapes : m_shapes)
        layers.push_back(std::make_unique<LandLayers>(canvas, *shapes, m_colours, land, grass));
    return layers;
}

/// Darkens what lies beyond the known world.
void EmpireGround::drawDusk()
{
    constexpr double kMargin = 50;      // map units from the map's edge inwards, where the dark begins
    constexpr double kFadeWidth = 210;  // map units from there outwards, until it is fully dark
    const QRectF bright = QRectF(0, 0, kWidth, kHeight).adjusted(kMargin, kMargin, -kMargin, -kMargin);
    const QRectF faded = bright.adjusted(-kFadeWidth, -kFadeWidth, kFadeWidth, kFadeWidth);
    const QRectF outermost = faded.adjusted(-kOuterMargin, -kOuterMargin, kOuterMargin, kOuterMargin);
    constexpr quint32 kClear = 0;
    const quint32 dusk = tint("#2b2430", 0.86);
    const auto drawFrame = [&](const QRectF& inner, quint32 innerTint, const QRectF& outer) {
        const QPointF innerCorners[] = {inner.topLeft(), inner.topRight(), inner.bottomRight(), inner.bottomLeft()};
        const QPointF outerCorners[] = {outer.topLeft(), outer.topRight(), outer.bottomRight(), outer.bottomLeft()};
        for (size_t i = 0; i < 4; ++i)
            m_dusk.quad(worldCorner(outerCorners[i], dusk), worldCorner(outerCorners[(i + 1) % 4], dusk),
                        worldCorner(innerCorners[i], innerTint), worldCorner(innerCorners[(i + 1) % 4], innerTint));
    };
    drawFrame(bright, kClear, faded);
    drawFrame(faded, dusk, outermost);
}

/// Draws the borders between the zones of a province.
void EmpireGround::drawZoneLines(int provinceID)
{
    constexpr double kLineWidth = 1.5;  // pixels
    m_zoneLines.clear();
    const quint32 line = tint("#4a3020", 0.5);
    for (const GroundShapes::Edge& edge : m_shapes.front()->edges())
        if (edge.beyond >= 0 && m_shapes.front()->provinceOf(edge.zone) == provinceID &&
            m_shapes.front()->provinceOf(edge.beyond) == provinceID)
            stroke(m_zoneLines, edge.a, edge.b, kLineWidth, line);
}

void EmpireGround::paint(const std::vector<QColor>& colours)
{
    if (!setIfDifferent(m_colours, colours)) return;
    for (const auto& layers : m_land) layers->paint();
}

void EmpireGround::outline(const std::function<bool(const GroundShapes::Zone&)>& isInside)
{
    m_outline.clear();
    const auto isZoneInside = [&](int zone) { return zone >= 0 && isInside(zones()[zone]); };
    // Width in pixels and colour: a soft glow below a bright line
    const std::pair<double, quint32> strokes[] = {{8, tint("#ffe9a8", 0.5)}, {3.2, tint("#fff6d8")}};
    for (const auto& [width, colour] : strokes)
        for (const GroundShapes::Edge& edge : m_shapes.front()->edges())
            if (isZoneInside(edge.zone) != isZoneInside(edge.beyond)) stroke(m_outline, edge.a, edge.b, width, colour);
}

void EmpireGround::update(double height, double pixel, QPointF middle)
{
    const double opacityOfLines = opacityBelow(eZoomDistances::subregionLineThreshold, height);
    const double opacityOfDetails = opacityBelow(eZoomDistances::subRegionsShow, height);
    m_outline.scale = pixel;
    m_outline.opacity = opacityOfDetails;
    m_waves.opacity = std::lerp(0.25, 1, opacityOfLines);
    m_zoneLines.opacity = opacityOfLines;
    m_zoneLines.scale = pixel;
    const int province = opacityOfLines > 0 ? provinceAt(middle) : -1;
    if (province >= 0 && setIfDifferent(m_province, province)) drawZoneLines(province);
    const auto shownLevel = size_t(countReached(kDetails, height, &Detail::below));
    const double grainOpacity = opacityBelow(eZoomDistances::playerCitySprites, height);
    for (size_t i = 0; i < m_land.size(); ++i) {
        const bool isShown = i == shownLevel;
        m_land[i]->update(isShown, opacityOfDetails, grainOpacity, pixel);
    }
    m_rivers.setOpacity(std::lerp(0.35, 1, opacityOfDetails));
}
