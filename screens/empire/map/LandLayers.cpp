#include "screens/empire/map/LandLayers.h"

#include "screens/empire/map/GroundCorners.h"

using engine::Corner;
using engine::MapLayer;
using engine::tint;

namespace {

constexpr double kGrassSize = 52;  // of the repeated texture, in map units

/// A line from west to east across a land.
struct Row {
    double y;
    double west;
    double east;
};
constexpr double kEnd = GroundShapes::kWidth + kOuterMargin;  // where wild land ends in the east
// The land of the map's file ends in straight lines at the map's edges. These wild lands continue it. Each is a list of
// rows from north to south; the land between two rows is filled.
// clang-format off
const std::vector<Row> kLandsBeyond[] = {
    // Scandia: the north, and both shores of the gulf
    {{2500 + kOuterMargin, 2400, kEnd}, {3000, 1560, kEnd}, {2860, 1400, kEnd}, {2765, 1322, kEnd}},
    {{2765, 1322, 1702}, {2715, 1262, 1604}, {2660, 1214, 1566}, {2604, 1172, 1508}, {2548, 1109, 1489},
     {2500, 1081, 1497}},
    {{2765, 1702, kEnd}, {2718, 1736, kEnd}, {2672, 1705, kEnd}, {2620, 1669, kEnd}, {2550, 1627, kEnd},
     {2500, 1646, kEnd}},
    // An island north of Caledonia
    {{2513, 858, 861}, {2500, 853, 865}},
    // The far shore of the Caspian Sea
    {{1850, 3000, kEnd}, {1812, 3046, kEnd}, {1770, 3058, kEnd}, {1722, 3049, kEnd}, {1676, 3066, kEnd},
     {1628, 3060, kEnd}, {1580, 3074, kEnd}, {1536, 3062, kEnd}, {1490, 3038, kEnd}, {1440, 3000, kEnd}},
    // Africa: the west, and the land to the south
    {{750, 0, 0}, {729, -13, 0}, {704, -17, 0}, {688, -34, 0}, {661, -41, 0}, {640, -66, 0}, {612, -72, 0},
     {590, -97, 0}, {553, -108, 0}, {528, -139, 0}, {487, -148, 0}, {449, -181, 0}, {398, -195, 0}, {351, -238, 0},
     {290, -251, 0}, {214, -289, 0}, {96, -302, 0}, {0, -330, 0}},
    {{0, -330, 2703}, {-42, -330, 2716}, {-90, -330, 2751}, {-160, -330, 2780}, {-kOuterMargin, -330, 4000}},
    // Arabia
    {{0, 2878, kEnd}, {-38, 2903, kEnd}, {-96, 2921, kEnd}, {-160, 2967, kEnd}, {-kOuterMargin, 4200, kEnd}}};
// clang-format on

}

LandLayers::LandLayers(engine::MapCanvas& canvas, const GroundShapes& shapes, const std::vector<QColor>& colours,
                       const engine::TexturesPtr& land, const engine::TexturesPtr& grass)
    : m_shapes(shapes),
      m_colours(colours),
      m_surf(canvas),
      m_beach(canvas),
      m_land(canvas, land),
      m_wash(canvas),
      m_grain(canvas, grass),
      m_borders(canvas)
{
    sortIntoRegions();
    // Width in map units
    constexpr double kBeach = 0.8;
    constexpr double kSurf = 2.2;
    const quint32 sand = tint("#f0dfb0");
    constexpr quint32 kClear = 0;
    const quint32 foam = tint("#e2f7ec", 0.8);
    for (size_t i = 0; i < m_regions.size(); ++i) {
        const Region& region = m_regions[i];
        const auto setWriter = [](MapLayer& layer, auto writer) { layer.write = [&layer, writer] { writer(layer); }; };
        setWriter(m_surf.at(i),
                  [this, &region, foam](MapLayer& layer) { writeCoast(layer, region, kSurf, foam, kClear); });
        setWriter(m_beach.at(i),
                  [this, &region, sand](MapLayer& layer) { writeCoast(layer, region, kBeach, sand, sand); });
        m_land.at(i).isOpaque = true;
        setWriter(m_land.at(i), [this, &region, i](MapLayer& layer) {
            writeZones(layer, region, [](QPointF point, const QColor& colour) {
                // Beneath an owner's colour the land becomes grey but keeps its brightness, as mixed colours would turn
                // brown.
                const double greyness = std::min(1.0, 1.7 * colour.alphaF());
                Corner corner = worldCorner(point);
                corner.kind = quint32(greyness * 255) << 8;  // from 0 to Corner::kGrey
                return corner;
            });
        });
        setWriter(m_wash.at(i), [this, &region](MapLayer& layer) {
            writeZones(layer, region,
                       [](QPointF point, const QColor& colour) { return worldCorner(point, tint(colour)); });
        });
        setWriter(m_grain.at(i), [this, &region](MapLayer& layer) {
            writeZones(layer, region, [](QPointF point, const QColor&) { return repeatingCorner(point, kGrassSize); });
        });
        setWriter(m_borders.at(i), [this, &region](MapLayer& layer) { writeBorders(layer, region); });
    }
}

void LandLayers::sortIntoRegions()
{
    const std::vector<GroundShapes::Zone>& zones = m_shapes.zones();
    for (size_t i = 0; i < zones.size(); ++i) {
        const bool isWild = zones[i].provinceID < 0;
        m_regions[isWild ? MapRegions::kWhole : MapRegions::of(zones[i].box.center())].zones.push_back(i);
    }
    constexpr int kLeftOut = -1;
    const auto groupOfCoasts = [](const GroundShapes::Edge& edge) { return edge.beyond < 0 ? 0 : kLeftOut; };
    for (const GroundShapes::Piece& piece : m_shapes.lines(groupOfCoasts))
        m_regions[MapRegions::of(piece.edge->a)].coast.push_back(piece);
    for (const GroundShapes::Edge& edge : m_shapes.edges())
        if (edge.beyond < 0 || m_shapes.provinceOf(edge.beyond) != m_shapes.provinceOf(edge.zone))
            m_regions[MapRegions::of(edge.a)].borders.push_back(&edge);
}

void LandLayers::writeZones(MapLayer& layer, const Region& region,
                            const std::function<Corner(QPointF point, const QColor& colour)>& cornerAt) const
{
    for (const size_t number : region.zones) {
        const GroundShapes::Zone& zone = m_shapes.zones()[number];
        const bool isWild = zone.provinceID < 0;
        const auto first = quint32(layer.corners.size());
        for (const QPointF p : zone.points) {
            // Wild land at the map's eastern rim continues to kEnd.
            const bool isAtRim = isWild && p.x() >= GroundShapes::kWidth;
            layer.corners.push_back(cornerAt(isAtRim ? QPointF(kEnd, p.y()) : p, m_colours[number]));
        }
        for (const quint32 corner : zone.triangles) layer.triangles.push_back(first + corner);
    }
    // The lands beyond the map are drawn with the wild land of the map.
    if (&region != &m_regions[MapRegions::kWhole] || region.zones.empty()) return;
    const QColor& wild = m_colours[region.zones.front()];
    for (const std::vector<Row>& land : kLandsBeyond)
        for (const Row& row : land) {
            const auto firstOfRow = quint32(layer.corners.size());
            layer.corners.insert(layer.corners.end(),
                                 {cornerAt({row.west, row.y}, wild), cornerAt({row.east, row.y}, wild)});
            if (&row == &land.front()) continue;
            // Two triangles join the ends of the previous row and those of this one.
            for (const int corner : {-2, -1, 0, -1, 0, 1}) layer.triangles.push_back(firstOfRow + quint32(corner));
        }
}

/// Draws a strip along the coast, `width` map units out to sea. Its tint changes from `atLand` to `atSea`.
void LandLayers::writeCoast(MapLayer& layer, const Region& region, double width, quint32 atLand, quint32 atSea) const
{
    for (const GroundShapes::Piece& piece : region.coast) {
        const QPointF a = piece.edge->a;
        const QPointF b = piece.edge->b;
        const QPointF outA = piece.outA;
        const QPointF outB = piece.outB;
        layer.quad(worldCorner(a + outA * width, atSea), worldCorner(b + outB * width, atSea), worldCorner(a, atLand),
                   worldCorner(b, atLand));
    }
}

void LandLayers::writeBorders(MapLayer& layer, const Region& region) const
{
    // Width in pixels
    constexpr double kCoastWidth = 1.2;
    constexpr double kBorderWidth = 2.4;
    const quint32 coast = tint("#8a6a42", 0.55);
    const quint32 border = tint("#5a2c20", 0.85);
    for (const GroundShapes::Edge* edge : region.borders) {
        if (edge->beyond < 0) stroke(layer, edge->a, edge->b, kCoastWidth, coast);
        else stroke(layer, edge->a, edge->b, kBorderWidth, border);
    }
}

void LandLayers::update(bool isShown, double surfOpacity, double grainOpacity, double pixel)
{
    m_surf.setOpacity(isShown ? surfOpacity : 0);
    m_grain.setOpacity(isShown ? grainOpacity : 0);
    for (MapRegions* layers : {&m_beach, &m_land, &m_wash, &m_borders}) layers->setOpacity(isShown ? 1 : 0);
    m_borders.setScale(pixel);
}
