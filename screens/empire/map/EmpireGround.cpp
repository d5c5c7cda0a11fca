#include "screens/empire/map/EmpireGround.h"

#include "base/Resources.h"
#include "client/empire/EmpireViewEnums.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/empire/map/EmpireZoom.h"

#include <cmath>
#include <sstream>

using engine::Corner;
using engine::MapLayer;
using engine::Shape;
using engine::tint;

namespace {

constexpr int kAcross = 4, kDown = 3;
constexpr double kWide = 3000, kHigh = 2500;  // of the drawn world
constexpr double kBeyond = 2500;              // water and wild land go on so far outside of it
constexpr double kCloth = 160;                // map units that a cloth covers before it repeats

Corner groundCorner(QPointF at, quint32 tint = 0xffffffff)
{
    return {.x = float(at.x()),
            .y = float(at.y()),
            .u = float(at.x() / kCloth),
            .v = float(-at.y() / kCloth),
            .tint = tint};
}

/// A line whose width is a matter of the layer's scale.
void stroke(MapLayer& layer, QPointF a, QPointF b, double width, quint32 tint)
{
    const QPointF way = b - a;
    const QPointF side = QPointF(-way.y(), way.x()) * (width / 2 / std::max(1e-6, std::hypot(way.x(), way.y())));
    const auto end = [&](QPointF p, float v) {
        return Corner{float(p.x()), float(p.y()),        0, float(side.x()) * v, float(side.y()) * v, 0, v,
                      tint,         quint32(Shape::Line)};
    };
    layer.quad(end(a, 1), end(b, 1), end(a, -1), end(b, -1));
}

quint64 keyOf(QPointF p) { return quint64(std::lround(p.x())) << 20 | quint64(std::lround(p.y())); }
quint64 keyOf(QPointF a, QPointF b) { return keyOf(a) << 32 ^ keyOf(b); }

/// Where the map ends its land doesn't.
QPointF carriedOn(QPointF p)
{
    const auto carry = [](double at, double end) { return at <= 0 ? -kBeyond : at >= end ? end + kBeyond : at; };
    return {carry(p.x(), kWide), carry(p.y(), kHigh)};
}

/// There the map ends, not the land.
bool isRim(QPointF a, QPointF b)
{
    const auto both = [](double p, double q, double end) { return (p <= 0 && q <= 0) || (p >= end && q >= end); };
    return both(a.x(), b.x(), kWide) || both(a.y(), b.y(), kHigh);
}

}

EmpireGround::EmpireGround(engine::MapCanvas& canvas, const Resources& resources, const MapDefinition& map)
    : m_water([&]() -> MapLayer& {
          readZones(map);
          findNeighbours();
          const auto file = resources.find("empire/sea.png");
          return canvas.addLayer(engine::cloth(file ? QString::fromStdString(file->string()) : QString()));
      }()),
      m_far([&]() -> MapLayer& {
          const auto file = resources.find("empire/land.png");
          const auto cloth = engine::cloth(file ? QString::fromStdString(file->string()) : QString());
          for (Regions& ring : m_shallows) ring = addRegions(canvas);
          m_land = addRegions(canvas, cloth);
          return canvas.addLayer(cloth);
      }()),
      m_rims(addRegions(canvas)),
      m_zoneLines(addRegions(canvas)),
      m_borders(addRegions(canvas)),
      m_rivers(addRegions(canvas)),
      m_dusk(canvas.addLayer()),
      m_outline(canvas.addLayer())
{
    const quint32 sea = tint(QColor(236, 244, 240));
    m_water.isOpaque = true;
    m_water.quad(groundCorner({-kBeyond, kHigh + kBeyond}, sea), groundCorner({kWide + kBeyond, kHigh + kBeyond}, sea),
                 groundCorner({-kBeyond, -kBeyond}, sea), groundCorner({kWide + kBeyond, -kBeyond}, sea));

    for (const auto& [id, province] : map.provinceData) {
        const auto first = quint32(m_far.corners.size());
        for (const FPoint& p : province.pointList) m_far.corners.push_back(groundCorner(QPointF(p.x, p.y)));
        for (const int corner : province.triList) m_far.triangles.push_back(first + quint32(corner));
        m_provinces.emplace_back(id, quint32(province.pointList.size()));
    }
    layCoasts();
    layLand();
    layBorders();
    layRivers(resources);
    layDusk();
    m_outline.offsetsLieOnGround = true;
}

EmpireGround::Regions EmpireGround::addRegions(engine::MapCanvas& canvas, const engine::TexturesPtr& textures) const
{
    constexpr double wide = kWide / kAcross, high = kHigh / kDown, margin = 80;
    Regions regions;
    for (int i = 0; i < kAcross * kDown; ++i) {
        MapLayer& layer = canvas.addLayer(textures);
        layer.area =
            QRectF(i % kAcross * wide, i / kAcross * high, wide, high).adjusted(-margin, -margin, margin, margin);
        layer.offsetsLieOnGround = true;
        regions.push_back(&layer);
    }
    return regions;
}

MapLayer& EmpireGround::in(const Regions& regions, QPointF at)
{
    const auto within = [](double part, int count) { return std::clamp(int(part * count), 0, count - 1); };
    return *regions[size_t(within(at.y() / kHigh, kDown) * kAcross + within(at.x() / kWide, kAcross))];
}

void EmpireGround::readZones(const MapDefinition& map)
{
    const auto add = [this](const PolygonData& ground, int32_t xyID, int provinceID) {
        if (ground.triList.empty()) return;
        m_zones.push_back({xyID, provinceID});
        Mesh& mesh = m_meshes.emplace_back();
        for (const FPoint& p : ground.pointList) mesh.points.emplace_back(p.x, p.y);
        for (size_t i = 0; i + 2 < ground.triList.size(); i += 3) {
            quint32 a = quint32(ground.triList[i]), b = quint32(ground.triList[i + 1]);
            const auto c = quint32(ground.triList[i + 2]);
            const QPointF ab = mesh.points[b] - mesh.points[a], ac = mesh.points[c] - mesh.points[a];
            if (ab.x() * ac.y() - ab.y() * ac.x() < 0) std::swap(a, b);
            mesh.triangles.insert(mesh.triangles.end(), {a, b, c});
        }
    };
    for (const auto& [xyID, ground] : map.shardZoneArray) add(ground, xyID, ground.provinceID);
    for (const SettlementDefinition& place : map.settlementLocations)
        add(place.pData, ShardIdentifier::getXYID(place.shardID), place.provinceID);
    for (const PolygonData& ground : map.landZones) add(ground, 0, -1);
}

/// The outline of a mesh are the sides that belong to one triangle only.
void EmpireGround::findNeighbours()
{
    std::unordered_map<quint64, int> zoneLeftOf;
    for (size_t zone = 0; zone < m_zones.size(); ++zone) {
        const Mesh& mesh = m_meshes[zone];
        std::unordered_map<quint64, std::pair<quint32, quint32>> sides;
        for (size_t i = 0; i < mesh.triangles.size(); i += 3)
            for (size_t k = 0; k < 3; ++k) {
                const quint32 a = mesh.triangles[i + k], b = mesh.triangles[i + (k + 1) % 3];
                if (!sides.erase(quint64(b) << 32 | a)) sides[quint64(a) << 32 | b] = {a, b};
            }
        for (const auto& [key, side] : sides) {
            const Edge edge{mesh.points[side.first], mesh.points[side.second], int(zone), -1};
            if (isRim(edge.a, edge.b)) continue;
            zoneLeftOf[keyOf(edge.a, edge.b)] = int(zone);
            m_edges.push_back(edge);
        }
    }
    for (Edge& edge : m_edges)
        if (const auto other = zoneLeftOf.find(keyOf(edge.b, edge.a)); other != zoneLeftOf.end())
            edge.beyond = other->second;
}

/// Pieces of one group (-1: left out) join where they meet.
std::vector<EmpireGround::Piece> EmpireGround::line(const std::function<int(const Edge&)>& groupOf) const
{
    std::vector<Piece> pieces;
    struct Sum {
        QPointF out;
        int count = 0;
    };
    std::unordered_map<quint64, Sum> sums;  // of the outward directions, by group and point
    const auto join = [](int group, QPointF p) { return quint64(group) << 40 ^ keyOf(p); };
    for (const Edge& edge : m_edges) {
        const int group = groupOf(edge);
        if (group < 0) continue;
        const QPointF way = edge.b - edge.a;
        const QPointF out = QPointF(way.y(), -way.x()) / std::max(1e-6, std::hypot(way.x(), way.y()));
        for (const QPointF p : {edge.a, edge.b}) sums[join(group, p)].out += out, ++sums[join(group, p)].count;
        pieces.push_back({&edge, {}, {}});
    }
    const auto outAt = [&](int group, QPointF p) -> QPointF {
        constexpr double longest = 1.7;  // at sharp corners
        const auto& [sum, count] = sums[join(group, p)];
        if (count == 1) return sum;
        const double length = std::hypot(sum.x(), sum.y());
        return length < .05 ? QPointF() : sum / length * std::min(longest, 2 / length);
    };
    for (Piece& piece : pieces) {
        const int group = groupOf(*piece.edge);
        piece.outA = outAt(group, piece.edge->a), piece.outB = outAt(group, piece.edge->b);
    }
    return pieces;
}

/// Rings of ever lighter water, as on old charts, and a beach.
void EmpireGround::layCoasts()
{
    const std::pair<double, quint32> rings[] = {
        {10.5, tint("#4a9ca8")}, {7, tint("#5fb0b4")}, {3.8, tint("#86c8c2")}, {1.1, tint("#efdcab")}};
    const std::vector<Piece> coast = line([](const Edge& edge) { return edge.beyond < 0 ? 0 : -1; });
    for (size_t ring = 0; ring < std::size(rings); ++ring)
        for (const Piece& piece : coast) {
            const auto& [width, paint] = rings[ring];
            const QPointF a = piece.edge->a, b = piece.edge->b;
            in(m_shallows[ring], a)
                .quad(groundCorner(a + piece.outA * width, paint), groundCorner(b + piece.outB * width, paint),
                      groundCorner(a, paint), groundCorner(b, paint));
        }
}

/// Beyond the known world lies dusk.
void EmpireGround::layDusk()
{
    constexpr double begin = 60, deep = 420;  // inside of the map's end, and how far until it is dark
    const QRectF known = QRectF(0, 0, kWide, kHigh).adjusted(begin, begin, -begin, -begin);
    const QRectF dark = known.adjusted(-deep, -deep, deep, deep),
                 end = dark.adjusted(-kBeyond, -kBeyond, kBeyond, kBeyond);
    const quint32 dusk = tint("#2b2430", .86);
    const auto frame = [&](const QRectF& inner, quint32 inside, const QRectF& outer) {
        const QPointF in[] = {inner.topLeft(), inner.topRight(), inner.bottomRight(), inner.bottomLeft()};
        const QPointF out[] = {outer.topLeft(), outer.topRight(), outer.bottomRight(), outer.bottomLeft()};
        for (size_t i = 0; i < 4; ++i)
            m_dusk.quad(groundCorner(out[i], dusk), groundCorner(out[(i + 1) % 4], dusk), groundCorner(in[i], inside),
                        groundCorner(in[(i + 1) % 4], inside));
    };
    frame(known, 0, dark);
    frame(dark, dusk, end);
}

void EmpireGround::layLand()
{
    for (size_t zone = 0; zone < m_zones.size(); ++zone) {
        Mesh& mesh = m_meshes[zone];
        const bool isWild = m_zones[zone].provinceID < 0;
        MapLayer& layer = in(m_land, mesh.points.front());
        if (isWild) layer.area = {};  // reaches across the map
        mesh.first = quint32(layer.corners.size());
        for (const QPointF& p : mesh.points) layer.corners.push_back(groundCorner(isWild ? carriedOn(p) : p));
        for (const quint32 corner : mesh.triangles) layer.triangles.push_back(mesh.first + corner);
    }
}

void EmpireGround::layBorders()
{
    const auto province = [this](int zone) { return m_zones[size_t(zone)].provinceID; };
    const quint32 thin = tint("#5b3e28", .38), thick = tint("#5a2c20", .85), coast = tint("#6d5436", .8);
    for (const Edge& edge : m_edges) {
        const bool isBorder = edge.beyond >= 0 && province(edge.beyond) != province(edge.zone);
        if (edge.beyond > edge.zone) continue;  // each side once
        if (edge.beyond < 0 || isBorder)
            stroke(in(m_borders, edge.a), edge.a, edge.b, isBorder ? 2.4 : 1.3, isBorder ? thick : coast);
        else if (province(edge.zone) >= 0) stroke(in(m_zoneLines, edge.a), edge.a, edge.b, 1.3, thin);
    }

    // Each province is darker towards its borders, as if painted by hand.
    constexpr double deep = 7;
    const quint32 dark = tint("#4a2a18", .3);
    for (const Piece& piece : line([&](const Edge& edge) {
             const bool isBorder = edge.beyond >= 0 && province(edge.beyond) != province(edge.zone);
             return isBorder && province(edge.zone) >= 0 ? province(edge.zone) : -1;
         })) {
        const QPointF a = piece.edge->a, b = piece.edge->b;
        in(m_rims, a).quad(groundCorner(a, dark), groundCorner(b, dark), groundCorner(a - piece.outA * deep, 0),
                           groundCorner(b - piece.outB * deep, 0));
    }
}

/// The same course with rounded bends.
static std::vector<QPointF> rounded(std::vector<QPointF> points)
{
    for (int pass = 0; pass < 2 && points.size() > 2; ++pass) {
        std::vector<QPointF> finer{points.front()};
        for (size_t i = 0; i + 1 < points.size(); ++i) {
            finer.push_back(points[i] * .75 + points[i + 1] * .25);
            finer.push_back(points[i] * .25 + points[i + 1] * .75);
        }
        finer.push_back(points.back());
        points = std::move(finer);
    }
    return points;
}

void EmpireGround::layRivers(const Resources& resources)
{
    std::istringstream table(resources.text("empire/rivers.tsv").value_or(""));
    std::string row;
    std::getline(table, row);  // heads
    const quint32 water = tint("#62b0b6"), bank = tint("#3c6f6a", .55);
    while (std::getline(table, row)) {
        std::istringstream cells(row);
        std::string name, width, course;
        std::getline(cells, name, '\t'), std::getline(cells, width, '\t'), std::getline(cells, course, '\t');
        std::vector<QPointF> points;
        std::istringstream corners(course);
        for (double x = 0, y = 0; corners >> x && corners.ignore() && corners >> y;) points.emplace_back(x, y);
        points = rounded(std::move(points));
        const double wide = std::strtod(width.c_str(), nullptr);
        for (const auto& [colour, rim] : {std::pair(bank, .5), std::pair(water, 0.)})
            for (size_t i = 0; i < points.size(); ++i) {
                const QVector3D at(points[i]);
                const float radius = float(wide + rim) / 2;
                MapLayer& layer = in(m_rivers, points[i]);
                layer.flat(at, {radius, 0, 0}, {0, radius, 0}, Shape::Disc, colour);
                if (i > 0) layer.line(QVector3D(points[i - 1]), at, wide + rim, colour);
            }
    }
}

const EmpireGround::Zone* EmpireGround::zoneAt(QPointF at) const
{
    const auto isLeft = [at](QPointF a, QPointF b) {
        return (b.x() - a.x()) * (at.y() - a.y()) - (b.y() - a.y()) * (at.x() - a.x()) >= 0;
    };
    for (size_t zone = 0; zone < m_zones.size(); ++zone) {
        const Mesh& mesh = m_meshes[zone];
        for (size_t i = 0; i < mesh.triangles.size(); i += 3) {
            const QPointF a = mesh.points[mesh.triangles[i]], b = mesh.points[mesh.triangles[i + 1]],
                          c = mesh.points[mesh.triangles[i + 2]];
            if (isLeft(a, b) && isLeft(b, c) && isLeft(c, a)) return &m_zones[zone];
        }
    }
    return nullptr;
}

void EmpireGround::paint(const std::vector<QColor>& colours)
{
    for (size_t zone = 0; zone < m_zones.size(); ++zone) {
        const Mesh& mesh = m_meshes[zone];
        Corner* const corners = &in(m_land, mesh.points.front()).corners[mesh.first];
        const quint32 paint = tint(colours[zone]);
        for (size_t i = 0; i < mesh.points.size(); ++i) corners[i].tint = paint;
    }
    for (MapLayer* layer : m_land) ++layer->edition;
}

void EmpireGround::paintProvinces(const std::function<QColor(int provinceID)>& colourOf)
{
    size_t corner = 0;
    for (const auto& [id, count] : m_provinces) {
        const quint32 paint = tint(colourOf(id));
        for (quint32 i = 0; i < count; ++i) m_far.corners[corner++].tint = paint;
    }
    ++m_far.edition;
}

void EmpireGround::outline(const std::function<bool(const Zone&)>& isInside)
{
    m_outline.clear();
    const auto isIn = [&](int zone) { return zone >= 0 && isInside(m_zones[size_t(zone)]); };
    const std::pair<double, quint32> strokes[] = {{8, tint("#ffe9a8", .5)}, {3.2, tint("#fff6d8")}};
    for (const auto& [width, paint] : strokes)
        for (const Edge& edge : m_edges)
            if (isIn(edge.zone) && !isIn(edge.beyond)) stroke(m_outline, edge.a, edge.b, width, paint);
}

void EmpireGround::update(double height, double pixel)
{
    const double far = 1 - shownBelow(eZoomDistances::subRegionsShow, height);
    m_far.opacity = far;
    m_outline.scale = pixel;
    m_outline.opacity = 1 - far;
    const double lines = shownBelow(eZoomDistances::subregionLineThreshold, height);
    for (MapLayer* layer : m_zoneLines) layer->opacity = lines, layer->scale = pixel;
    for (MapLayer* layer : m_borders) layer->scale = pixel;
    for (MapLayer* layer : m_rivers) layer->opacity = .35 + .65 * (1 - far);
}
