#include "screens/empire/map/EmpireGround.h"

#include "base/Resources.h"
#include "client/empire/EmpireViewEnums.h"
#include "model/empire/MapDefinition.h"
#include "screens/empire/map/EmpireZoom.h"
#include "screens/empire/map/GroundCorners.h"

#include <algorithm>
#include <future>

using engine::Corner;
using engine::MapLayer;
using engine::Shape;
using engine::tint;

namespace {

constexpr double kWidth = GroundShapes::kWidth;
constexpr double kHeight = GroundShapes::kHeight;
constexpr double kWaveCloth = 160;  // size of the repeated texture in map units

/// A level of detail. Far away the land has fewer corners; what is left out is smaller than a pixel.
struct Detail {
    double below;      // used while the view is less high, in map units
    double tolerance;  // how far a simplified line may differ, in map units
};
constexpr Detail kDetails[] = {{450, 0}, {1000, .5}, {1e9, 1.2}};

void cover(MapLayer& layer, const std::function<Corner(QPointF)>& cornerAt)
{
    layer.quad(cornerAt({-kBeyond, kHeight + kBeyond}), cornerAt({kWidth + kBeyond, kHeight + kBeyond}),
               cornerAt({-kBeyond, -kBeyond}), cornerAt({kWidth + kBeyond, -kBeyond}));
}

engine::TexturesPtr clothOf(const Resources& resources, const std::string& name, bool repeats = true)
{
    const auto file = resources.find("empire/" + name);
    const engine::TexturesPtr cloth =
        engine::loadRepeatingTexture(file ? QString::fromStdString(file->string()) : QString());
    cloth->front()->repeats = repeats;
    cloth->front()->isAlwaysLarge = !repeats;  // one picture for the whole world
    return cloth;
}

}

/// Makes the shapes for all levels of detail in parallel, the finest first.
static std::vector<std::unique_ptr<GroundShapes>> shapesOf(const MapDefinition& map)
{
    std::vector<std::future<std::unique_ptr<GroundShapes>>> making;
    for (const Detail& detail : kDetails)
        making.push_back(std::async(std::launch::async,
                                    [&map, &detail] { return std::make_unique<GroundShapes>(map, detail.tolerance); }));
    std::vector<std::unique_ptr<GroundShapes>> shapes;
    for (auto& part : making) shapes.push_back(part.get());
    return shapes;
}

EmpireGround::EmpireGround(engine::MapCanvas& canvas, const Resources& resources, const MapDefinition& map)
    : m_shapes(shapesOf(map)),
      m_colours(zones().size(), Qt::transparent),
      m_sea(canvas.addLayer(clothOf(resources, "depths.jpg", false))),
      m_waves(canvas.addLayer(clothOf(resources, "waves.png"))),
      m_land(layLand(canvas, resources)),
      m_rivers(canvas, resources),
      m_zoneLines(canvas.addLayer()),
      m_dusk(canvas.addLayer()),
      m_outline(canvas.addLayer())
{
    m_sea.isOpaque = true;
    cover(m_sea, [](QPointF at) { return worldCorner(at); });
    cover(m_waves, [](QPointF at) { return clothCorner(at, kWaveCloth); });
    drawDusk();
    m_outline.offsetsLieOnGround = m_zoneLines.offsetsLieOnGround = true;
}

std::vector<std::unique_ptr<LandLayers>> EmpireGround::layLand(engine::MapCanvas& canvas,
                                                               const Resources& resources) const
{
    const engine::TexturesPtr land = clothOf(resources, "lands.jpg", false);
    const engine::TexturesPtr grass = clothOf(resources, "grass.png");
    std::vector<std::unique_ptr<LandLayers>> layers;
    for (const auto& shapes : m_shapes)
        layers.push_back(std::make_unique<LandLayers>(canvas, *shapes, m_colours, land, grass));
    return layers;
}

/// Darkens what lies beyond the known world.
void EmpireGround::drawDusk()
{
    // Map units: where the dark begins inside the map's edge, and how far until it is complete.
    constexpr double kBegin = 50;
    constexpr double kDeep = 210;
    const QRectF known = QRectF(0, 0, kWidth, kHeight).adjusted(kBegin, kBegin, -kBegin, -kBegin);
    const QRectF dark = known.adjusted(-kDeep, -kDeep, kDeep, kDeep);
    const QRectF end = dark.adjusted(-kBeyond, -kBeyond, kBeyond, kBeyond);
    const quint32 dusk = tint("#2b2430", .86);
    const auto frame = [&](const QRectF& inner, quint32 inside, const QRectF& outer) {
        const QPointF in[] = {inner.topLeft(), inner.topRight(), inner.bottomRight(), inner.bottomLeft()};
        const QPointF out[] = {outer.topLeft(), outer.topRight(), outer.bottomRight(), outer.bottomLeft()};
        for (size_t i = 0; i < 4; ++i)
            m_dusk.quad(worldCorner(out[i], dusk), worldCorner(out[(i + 1) % 4], dusk), worldCorner(in[i], inside),
                        worldCorner(in[(i + 1) % 4], inside));
    };
    frame(known, 0, dark);
    frame(dark, dusk, end);
}

/// Draws the borders between places, only for the province in the middle of the view.
void EmpireGround::drawZonesOf(int provinceID)
{
    m_zoneLines.clear();
    const quint32 line = tint("#4a3020", .5);
    for (const GroundShapes::Edge& edge : m_shapes.front()->edges())
        if (edge.beyond >= 0 && m_shapes.front()->provinceOf(edge.zone) == provinceID &&
            m_shapes.front()->provinceOf(edge.beyond) == provinceID)
            stroke(m_zoneLines, edge.a, edge.b, 1.5, line);
}

void EmpireGround::paint(const std::vector<QColor>& colours)
{
    if (std::exchange(m_colours, colours) == colours) return;
    for (const auto& layers : m_land) layers->paint();
}

void EmpireGround::outline(const std::function<bool(const GroundShapes::Zone&)>& isInside)
{
    m_outline.clear();
    const auto isIn = [&](int zone) { return zone >= 0 && isInside(zones()[size_t(zone)]); };
    const std::pair<double, quint32> strokes[] = {{8, tint("#ffe9a8", .5)}, {3.2, tint("#fff6d8")}};
    for (const auto& [width, paint] : strokes)
        for (const GroundShapes::Edge& edge : m_shapes.front()->edges())
            if (isIn(edge.zone) != isIn(edge.beyond)) stroke(m_outline, edge.a, edge.b, width, paint);
}

void EmpireGround::update(double height, double pixel, QPointF middle)
{
    const double lines = shownBelow(eZoomDistances::subregionLineThreshold, height);
    m_outline.scale = pixel;
    m_outline.opacity = shownBelow(eZoomDistances::subRegionsShow, height);
    m_waves.opacity = .25 + .75 * lines;
    m_zoneLines.opacity = lines;
    m_zoneLines.scale = pixel;
    const int zone = lines > 0 ? m_shapes.front()->zoneAt(middle) : -1;
    const int province = zone < 0 ? -1 : m_shapes.front()->provinceOf(zone);
    if (province >= 0 && province != m_province) {
        m_province = province;
        drawZonesOf(province);
    }
    const auto detail = std::ranges::find_if(kDetails, [height](const Detail& level) { return height < level.below; });
    for (size_t i = 0; i < m_land.size(); ++i)
        m_land[i]->update(&kDetails[i] == detail, shownBelow(eZoomDistances::subRegionsShow, height),
                          shownBelow(eZoomDistances::playerCitySprites, height), pixel);
    m_rivers.setOpacity(.35 + .65 * shownBelow(eZoomDistances::subRegionsShow, height));
}
