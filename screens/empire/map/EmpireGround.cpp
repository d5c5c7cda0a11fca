#include "screens/empire/map/EmpireGround.h"

#include "base/Resources.h"
#include "client/empire/EmpireViewEnums.h"
#include "model/empire/MapDefinition.h"
#include "screens/empire/map/EmpireZoom.h"
#include "screens/empire/map/GroundCorners.h"
#include "screens/empire/map/Thinned.h"

#include <algorithm>
#include <cmath>
#include <future>
#include <sstream>

using engine::Corner;
using engine::MapLayer;
using engine::Shape;
using engine::tint;

namespace {

constexpr double kWide = GroundShapes::kWide, kHigh = GroundShapes::kHigh;
constexpr double kWaveCloth = 160;  // map units that it covers before it repeats

/// From farther away the land has fewer corners. What is left out of them is smaller than a pixel.
struct Detail {
    double below;      // this height of the picture, in map units
    double tolerance;  // how far a line may be beside its place, in map units
};
constexpr Detail kDetails[] = {{450, 0}, {1000, .5}, {1e9, 1.2}};

void cover(MapLayer& layer, const std::function<Corner(QPointF)>& cornerAt)
{
    layer.quad(cornerAt({-kBeyond, kHigh + kBeyond}), cornerAt({kWide + kBeyond, kHigh + kBeyond}),
               cornerAt({-kBeyond, -kBeyond}), cornerAt({kWide + kBeyond, -kBeyond}));
}

engine::TexturesPtr clothOf(const Resources& resources, const std::string& name, bool repeats = true)
{
    const auto file = resources.find("empire/" + name);
    const engine::TexturesPtr cloth = engine::cloth(file ? QString::fromStdString(file->string()) : QString());
    cloth->front()->repeats = repeats;
    cloth->front()->isAlwaysLarge = !repeats;  // a picture of the whole world
    return cloth;
}

}

/// The finest first.
static std::vector<std::unique_ptr<GroundShapes>> shapesOf(const MapDefinition& map)
{
    std::vector<std::future<std::unique_ptr<GroundShapes>>> making;
    for (const Detail& detail : kDetails)
        making.push_back(std::async(std::launch::async,
                                    [&map, &detail] { return std::make_unique<GroundShapes>(map, detail.tolerance); }));
    std::vector<std::unique_ptr<GroundShapes>> shapes;
    for (auto& one : making) shapes.push_back(one.get());
    return shapes;
}

EmpireGround::EmpireGround(engine::MapCanvas& canvas, const Resources& resources, const MapDefinition& map)
    : m_shapes(shapesOf(map)),
      m_colours(zones().size(), Qt::transparent),
      m_sea(canvas.addLayer(clothOf(resources, "depths.jpg", false))),
      m_waves(canvas.addLayer(clothOf(resources, "waves.png"))),
      m_land(layLand(canvas, resources)),
      m_rivers(canvas),
      m_zoneLines(canvas.addLayer()),
      m_dusk(canvas.addLayer()),
      m_outline(canvas.addLayer())
{
    m_sea.isOpaque = true;
    cover(m_sea, [](QPointF at) { return worldCorner(at); });
    cover(m_waves, [](QPointF at) { return clothCorner(at, kWaveCloth); });
    layRivers(resources);
    layDusk();
    m_outline.offsetsLieOnGround = m_zoneLines.offsetsLieOnGround = true;
}

std::vector<std::unique_ptr<LandLayers>> EmpireGround::layLand(engine::MapCanvas& canvas,
                                                               const Resources& resources) const
{
    const engine::TexturesPtr land = clothOf(resources, "lands.jpg", false), grass = clothOf(resources, "grass.png");
    std::vector<std::unique_ptr<LandLayers>> layers;
    for (const auto& shapes : m_shapes)
        layers.push_back(std::make_unique<LandLayers>(canvas, *shapes, m_colours, land, grass));
    return layers;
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

/// The grounds of single places are told apart only in the province that is looked at.
void EmpireGround::drawZonesOf(int provinceID)
{
    m_zoneLines.clear();
    const quint32 line = tint("#4a3020", .5);
    for (const GroundShapes::Edge& edge : m_shapes.front()->edges())
        if (edge.beyond >= 0 && m_shapes.front()->provinceOf(edge.zone) == provinceID &&
            m_shapes.front()->provinceOf(edge.beyond) == provinceID)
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
    constexpr size_t mouth = 5;     // points in which it fades: none may be missing
    constexpr double unseen = .04;  // map units: half a pixel from as near as one gets
    const size_t inland = points.size() - std::min(mouth, points.size());
    const std::vector<QPointF> bends = thinned({points.begin(), points.begin() + std::ptrdiff_t(inland)}, unseen);
    Course course;
    for (size_t i = 0, bend = 0; i < points.size(); ++i) {
        if (i < inland && (bend == bends.size() || points[i] != bends[bend])) continue;
        ++bend;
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
        const auto layerAt = [this](QPointF at) -> MapLayer& { return m_rivers.at(MapRegions::of(at)); };
        shown.draw(layerAt, bank, .42, .28);
        shown.draw(layerAt, water, 1, 0);
    }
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
    m_zoneLines.opacity = lines, m_zoneLines.scale = pixel;
    const int zone = lines > 0 ? m_shapes.front()->zoneAt(middle) : -1,
              province = zone < 0 ? -1 : m_shapes.front()->provinceOf(zone);
    if (province >= 0 && province != m_province) drawZonesOf(m_province = province);
    const auto detail = std::ranges::find_if(kDetails, [height](const Detail& one) { return height < one.below; });
    for (size_t i = 0; i < m_land.size(); ++i)
        m_land[i]->update(&kDetails[i] == detail, shownBelow(eZoomDistances::subRegionsShow, height),
                          shownBelow(eZoomDistances::playerCitySprites, height), pixel);
    m_rivers.setOpacity(.35 + .65 * shownBelow(eZoomDistances::subRegionsShow, height));
}
