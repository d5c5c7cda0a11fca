#include "screens/empire/map/EmpireGround.h"

#include "base/Resources.h"
#include "client/empire/EmpireViewEnums.h"
#include "model/empire/MapDefinition.h"
#include "screens/empire/map/EmpireZoom.h"

#include <cmath>
#include <sstream>

using engine::Corner;
using engine::MapLayer;
using engine::Shape;
using engine::tint;

namespace {

constexpr int kAcross = 4, kDown = 3;
constexpr double kWide = GroundShapes::kWide, kHigh = GroundShapes::kHigh;
constexpr double kBeyond = 2500;                 // water and wild land go on so far outside of the drawn world
constexpr double kWaveCloth = 160, kGrass = 52;  // map units that a cloth covers before it repeats

/// On a picture of the whole world.
Corner worldCorner(QPointF at, quint32 tint = 0xffffffff)
{
    return {.x = float(at.x()),
            .y = float(at.y()),
            .u = float(at.x() / kWide),
            .v = float(1 - at.y() / kHigh),
            .tint = tint};
}

Corner clothCorner(QPointF at, double cloth)
{
    return {.x = float(at.x()), .y = float(at.y()), .u = float(at.x() / cloth), .v = float(-at.y() / cloth)};
}

void cover(MapLayer& layer, const std::function<Corner(QPointF)>& cornerAt)
{
    layer.quad(cornerAt({-kBeyond, kHigh + kBeyond}), cornerAt({kWide + kBeyond, kHigh + kBeyond}),
               cornerAt({-kBeyond, -kBeyond}), cornerAt({kWide + kBeyond, -kBeyond}));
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

/// Where the map ends its land doesn't.
QPointF carriedOn(QPointF p)
{
    const auto carry = [](double at, double end) { return at <= 0 ? -kBeyond : at >= end ? end + kBeyond : at; };
    return {carry(p.x(), kWide), carry(p.y(), kHigh)};
}

engine::TexturesPtr clothOf(const Resources& resources, const std::string& name, bool repeats = true)
{
    const auto file = resources.find("empire/" + name);
    const engine::TexturesPtr cloth = engine::cloth(file ? QString::fromStdString(file->string()) : QString());
    cloth->front()->repeats = repeats;
    return cloth;
}

}

EmpireGround::EmpireGround(engine::MapCanvas& canvas, const Resources& resources, const MapDefinition& map)
    : m_shapes(map),
      m_sea(canvas.addLayer(clothOf(resources, "depths.jpg", false))),
      m_waves(canvas.addLayer(clothOf(resources, "waves.png"))),
      m_surf(addRegions(canvas)),
      m_beach(addRegions(canvas)),
      m_land(addRegions(canvas, clothOf(resources, "lands.jpg", false))),
      m_wash(addRegions(canvas)),
      m_grain(addRegions(canvas, clothOf(resources, "grass.png"))),
      m_borders(addRegions(canvas)),
      m_rivers(addRegions(canvas)),
      m_zoneLines(canvas.addLayer()),
      m_dusk(canvas.addLayer()),
      m_outline(canvas.addLayer())
{
    m_sea.isOpaque = true;
    cover(m_sea, [](QPointF at) { return worldCorner(at); });
    cover(m_waves, [](QPointF at) { return clothCorner(at, kWaveCloth); });
    layCoasts();
    layLand();
    layBorders();
    layRivers(resources);
    layDusk();
    m_outline.offsetsLieOnGround = m_zoneLines.offsetsLieOnGround = true;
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

/// A beach, and the water that gets lighter towards it.
void EmpireGround::layCoasts()
{
    constexpr double beach = .8, surf = 2.2;
    const quint32 sand = tint("#f0dfb0"), foam = tint("#e2f7ec", .8);
    for (const GroundShapes::Piece& piece :
         m_shapes.lines([](const GroundShapes::Edge& edge) { return edge.beyond < 0 ? 0 : -1; })) {
        const QPointF a = piece.edge->a, b = piece.edge->b;
        in(m_surf, a).quad(worldCorner(a + piece.outA * surf, 0), worldCorner(b + piece.outB * surf, 0),
                           worldCorner(a, foam), worldCorner(b, foam));
        in(m_beach, a)
            .quad(worldCorner(a + piece.outA * beach, sand), worldCorner(b + piece.outB * beach, sand),
                  worldCorner(a, sand), worldCorner(b, sand));
    }
}

/// Beyond the known world lies dusk.
void EmpireGround::layDusk()
{
    constexpr double begin = 50, deep = 210;  // inside of the map's end, and how far until it is dark
    const QRectF known = QRectF(0, 0, kWide, kHigh).adjusted(begin, begin, -begin, -begin);
    const QRectF dark = known.adjusted(-deep, -deep, deep, deep),
                 end = dark.adjusted(-kBeyond, -kBeyond, kBeyond, kBeyond);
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

void EmpireGround::layLand()
{
    for (const GroundShapes::Zone& zone : zones()) {
        const bool isWild = zone.provinceID < 0;
        const auto lay = [&](MapLayer& layer, const std::function<Corner(QPointF)>& cornerAt) {
            if (isWild) layer.area = {};  // reaches across the map
            const auto first = quint32(layer.corners.size());
            for (const QPointF& p : zone.points) layer.corners.push_back(cornerAt(isWild ? carriedOn(p) : p));
            for (const quint32 corner : zone.triangles) layer.triangles.push_back(first + corner);
            return first;
        };
        m_first.push_back(lay(in(m_land, zone.points.front()), [](QPointF at) { return worldCorner(at); }));
        lay(in(m_wash, zone.points.front()), [](QPointF at) { return worldCorner(at); });
        lay(in(m_grain, zone.points.front()), [](QPointF at) { return clothCorner(at, kGrass); });
    }
    // The Caspian Sea lies across the map's end. It has a far shore, too.
    constexpr QPointF farShore[] = {{3000, 1850}, {3046, 1812}, {3058, 1770}, {3049, 1722}, {3066, 1676},
                                    {3060, 1628}, {3074, 1580}, {3062, 1536}, {3038, 1490}, {3000, 1440}};
    MapLayer& east = in(m_land, farShore[0]);
    east.area = {};
    for (const QPointF& shore : farShore) {
        const auto next = quint32(east.corners.size());
        east.corners.insert(east.corners.end(), {worldCorner(shore), worldCorner({kWide + kBeyond, shore.y()})});
        if (&shore != farShore)
            for (const quint32 before : {2, 1, 0, 1, 0, -1}) east.triangles.push_back(next - before);
    }
}

void EmpireGround::layBorders()
{
    const quint32 border = tint("#5a2c20", .85), coast = tint("#8a6a42", .55);
    for (const GroundShapes::Edge& edge : m_shapes.edges()) {
        if (edge.beyond > edge.zone) continue;  // each side once
        if (edge.beyond < 0) stroke(in(m_borders, edge.a), edge.a, edge.b, 1.2, coast);
        else if (m_shapes.provinceOf(edge.beyond) != m_shapes.provinceOf(edge.zone))
            stroke(in(m_borders, edge.a), edge.a, edge.b, 2.4, border);
    }
}

/// The grounds of single places are told apart only in the province that is looked at.
void EmpireGround::drawZonesOf(int provinceID)
{
    m_zoneLines.clear();
    const quint32 line = tint("#4a3020", .5);
    for (const GroundShapes::Edge& edge : m_shapes.edges())
        if (edge.beyond >= 0 && edge.beyond < edge.zone && m_shapes.provinceOf(edge.zone) == provinceID &&
            m_shapes.provinceOf(edge.beyond) == provinceID)
            stroke(m_zoneLines, edge.a, edge.b, 1.5, line);
}

namespace {

/// The same course with rounded bends.
std::vector<QPointF> rounded(std::vector<QPointF> points)
{
    for (int pass = 0; pass < 3 && points.size() > 2; ++pass) {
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

/// Water as a ribbon: at each point how far it reaches to the left and to the right, and how clearly it is seen.
struct Course {
    struct Place {
        QPointF at;
        double left, right, strength;
    };
    std::vector<Place> places;

    void draw(const std::function<MapLayer&(QPointF)>& layerAt, QColor colour, double alpha, double rim) const
    {
        const auto aside = [this](size_t i) {
            const QPointF way = places[std::min(i + 1, places.size() - 1)].at - places[i ? i - 1 : 0].at;
            return QPointF(-way.y(), way.x()) / std::max(1e-6, std::hypot(way.x(), way.y()));
        };
        const auto corner = [&](size_t i, int side) {
            const Place& place = places[i];
            const double reach = (side > 0 ? place.left : place.right) + rim;
            return worldCorner(place.at + aside(i) * (reach * side), tint(colour, alpha * place.strength));
        };
        for (size_t i = 0; i + 1 < places.size(); ++i)
            layerAt(places[i].at).quad(corner(i, 1), corner(i + 1, 1), corner(i, -1), corner(i + 1, -1));
    }
};

/// It rises from a thread and loses itself in the sea.
Course river(const std::vector<QPointF>& points, double wide)
{
    Course course;
    for (size_t i = 0; i < points.size(); ++i) {
        const double part = double(i) / double(points.size()), half = wide / 2 * (.25 + .75 * std::min(1., part * 1.8));
        course.places.push_back({points[i], half, half, std::min(1., double(points.size() - 1 - i) / 4)});
    }
    return course;
}

/// Standing water with an uneven shore, along the line in its middle.
Course lake(std::vector<QPointF> points, double wide)
{
    const auto away = [](QPointF way) { return std::hypot(way.x(), way.y()); };
    const QPointF way = points.back() - points.front();
    const QPointF beyond = (away(way) < .1 ? QPointF(1, .3) : way / away(way)) * (wide / 2);  // round ends
    points.insert(points.begin(), points.front() - beyond);
    points.push_back(points.back() + beyond);
    double length = 0;
    for (size_t i = 1; i < points.size(); ++i) length += away(points[i] - points[i - 1]);

    constexpr int pieces = 28;
    const double turn = points.front().x() * .7 + points.front().y();  // no two are alike
    Course course;
    size_t next = 1;
    double before = 0;  // the way up to the point before `next`
    for (int i = 0; i <= pieces; ++i) {
        const double part = double(i) / pieces;
        double step = away(points[next] - points[next - 1]);
        while (next + 1 < points.size() && before + step < part * length)
            before += step, ++next, step = away(points[next] - points[next - 1]);
        const QPointF at =
            points[next - 1] + (points[next] - points[next - 1]) * std::min(1., (part * length - before) / step);
        const auto shore = [&](double side) {
            return wide / 2 * std::pow(std::sin(M_PI * part), .6) *
                   (.95 + .20 * std::sin(part * 9 + turn * side) + .10 * std::sin(part * 23 + turn));
        };
        course.places.push_back({at, shore(1), shore(2.3), 1});
    }
    return course;
}

}

void EmpireGround::layRivers(const Resources& resources)
{
    std::istringstream table(resources.text("empire/rivers.tsv").value_or(""));
    std::string row;
    std::getline(table, row);  // heads
    const QColor water("#7cc4c0"), bank("#4c7a5c");
    while (std::getline(table, row)) {
        std::istringstream cells(row);
        std::string name, width, course;
        std::getline(cells, name, '\t'), std::getline(cells, width, '\t'), std::getline(cells, course, '\t');
        std::vector<QPointF> points;
        std::istringstream corners(course);
        for (double x = 0, y = 0; corners >> x && corners.ignore() && corners >> y;) points.emplace_back(x, y);
        if (points.empty()) continue;
        constexpr double standing = 5;  // from that width on the water stands
        const double wide = std::strtod(width.c_str(), nullptr);
        const Course shown = wide < standing ? river(rounded(std::move(points)), wide) : lake(points, wide);
        const auto layerAt = [this](QPointF at) -> MapLayer& { return in(m_rivers, at); };
        shown.draw(layerAt, bank, .42, .28);
        shown.draw(layerAt, water, 1, 0);
    }
}

void EmpireGround::paint(const std::vector<QColor>& colours)
{
    for (size_t i = 0; i < zones().size(); ++i) {
        const GroundShapes::Zone& zone = zones()[i];
        Corner* const land = &in(m_land, zone.points.front()).corners[m_first[i]];
        Corner* const wash = &in(m_wash, zone.points.front()).corners[m_first[i]];
        // Beneath an owner's colour the land keeps its light and loses its own colours, or all would turn to mud.
        const quint32 grey = quint32(std::min(1., 1.7 * colours[i].alphaF()) * 255) << 8, paint = tint(colours[i]);
        for (size_t k = 0; k < zone.points.size(); ++k) land[k].kind = grey, wash[k].tint = paint;
    }
    for (const Regions* regions : {&m_land, &m_wash})
        for (MapLayer* layer : *regions) ++layer->edition;
}

void EmpireGround::outline(const std::function<bool(const GroundShapes::Zone&)>& isInside)
{
    m_outline.clear();
    const auto isIn = [&](int zone) { return zone >= 0 && isInside(zones()[size_t(zone)]); };
    const std::pair<double, quint32> strokes[] = {{8, tint("#ffe9a8", .5)}, {3.2, tint("#fff6d8")}};
    for (const auto& [width, paint] : strokes)
        for (const GroundShapes::Edge& edge : m_shapes.edges())
            if (isIn(edge.zone) && !isIn(edge.beyond)) stroke(m_outline, edge.a, edge.b, width, paint);
}

void EmpireGround::update(double height, double pixel, QPointF middle)
{
    const double lines = shownBelow(eZoomDistances::subregionLineThreshold, height);
    m_outline.scale = pixel;
    m_outline.opacity = shownBelow(eZoomDistances::subRegionsShow, height);
    m_waves.opacity = .25 + .75 * lines;
    for (MapLayer* layer : m_grain) layer->opacity = shownBelow(eZoomDistances::playerCitySprites, height);
    m_zoneLines.opacity = lines, m_zoneLines.scale = pixel;
    const int zone = lines > 0 ? m_shapes.zoneAt(middle) : -1, province = zone < 0 ? -1 : m_shapes.provinceOf(zone);
    if (province >= 0 && province != m_province) drawZonesOf(m_province = province);
    for (MapLayer* layer : m_borders) layer->scale = pixel;
    for (MapLayer* layer : m_surf) layer->opacity = shownBelow(eZoomDistances::subRegionsShow, height);
    for (MapLayer* layer : m_rivers) layer->opacity = .35 + .65 * shownBelow(eZoomDistances::subRegionsShow, height);
}
