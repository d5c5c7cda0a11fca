#include "screens/city/map/StreetLife.h"

#include "screens/city/map/CityMapView.h"

#include <algorithm>
#include <cmath>

using engine::Shape;

namespace {

constexpr int kTiles = 162;
constexpr IPoint kWays[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};

constexpr double kBurst = 1.5;  // seconds

/// 0 … 1, the same for the same number.
float lot(uint32_t n) { return float((n * 2654435761u >> 8) & 0xffff) / 0xffff; }

}

bool StreetLife::isRoad(IPoint tile) const
{
    return tile.x >= 0 && tile.y >= 0 && tile.x < kTiles && tile.y < kTiles &&
           m_places.isRoad[size_t(tile.y) * kTiles + size_t(tile.x)];
}

void StreetLife::clear()
{
    m_walkers.clear();
    m_places = {};
}

void StreetLife::dressFigures(engine::MapScene& things)
{
    const auto pictures = things.sheets.frames("Walkers", "");
    for (size_t i = 0; i < pictures.size(); ++i) {  // by name: all that go down, then all that go up
        if (!pictures[i]->name.endsWith("_TR_0")) continue;
        const QString figure = pictures[i]->name.chopped(5);
        const bool isCarrier = figure.startsWith("CarryWalker"), isBeast = figure.startsWith("ServiceWalker");
        if (isBeast) continue;  // they have errands of their own
        (isCarrier ? m_carriers : m_citizens)
            .push_back(
                {things.sheets.frames("Walkers", figure + "_TR_"), things.sheets.frames("Walkers", figure + "_BR_")});
    }
}

void StreetLife::settle(Places places, engine::MapScene& things)
{
    m_places = std::move(places);
    std::erase_if(m_walkers, [this](const Walker& walker) { return !isRoad(walker.tile) || !isRoad(walker.next); });
    if (m_citizens.empty()) dressFigures(things);
    if (m_citizens.empty() || m_carriers.empty()) return;

    std::vector<IPoint> roads;
    for (int i = 0; i < kTiles * kTiles; ++i)
        if (m_places.isRoad[size_t(i)]) roads.push_back({i % kTiles, i / kTiles});
    const size_t wanted = std::min<size_t>({size_t(40 + 3 * m_places.houses), roads.size() / 6, 600});
    if (m_walkers.size() > wanted) m_walkers.resize(wanted);
    while (m_walkers.size() < wanted) {
        const std::vector<Figure>& figures = m_chance() % 6 ? m_citizens : m_carriers;
        Walker walker;
        walker.figure = &figures[m_chance() % figures.size()];
        walker.tile = walker.next = roads[m_chance() % roads.size()];
        walker.speed = .45f + .3f * lot(uint32_t(m_chance()));
        walker.side = .15f + .2f * lot(uint32_t(m_chance()));  // everybody keeps to the right
        walker.way = lot(uint32_t(m_chance()));
        walker.sprite = things.add(nullptr, {}, 0);
        turn(walker);
        m_walkers.push_back(std::move(walker));
    }
}

/// Straight on if there is a way, now and then round a corner, back only from a dead end.
IPoint StreetLife::onwards(const Walker& walker)
{
    const IPoint came = walker.next - walker.tile;
    IPoint ways[4];
    size_t count = 0;
    for (IPoint way : kWays)
        if (isRoad(walker.next + way) && !(way.x == -came.x && way.y == -came.y && !came.isEmpty()))
            ways[count++] = way;
    if (count == 0) return walker.tile;
    const bool goesOn = !came.isEmpty() && isRoad(walker.next + came) && m_chance() % 8;
    return walker.next + (goesOn ? came : ways[m_chance() % count]);
}

void StreetLife::turn(Walker& walker)
{
    const IPoint way = walker.next - walker.tile;
    const bool isUp = way.x + way.y < 0;
    walker.sprite.play(isUp ? walker.figure->up : walker.figure->down, 9 * walker.speed / .6, double(m_chance() % 6));
    walker.sprite.setMirrored(way.x - way.y < 0);
}

void StreetLife::walk(double seconds)
{
    for (Walker& walker : m_walkers) {
        walker.way += float(seconds) * walker.speed;
        if (walker.way >= 1) {
            const IPoint after = onwards(walker);
            const bool turns = after - walker.next != walker.next - walker.tile;
            walker.way -= std::floor(walker.way), walker.tile = walker.next, walker.next = after;
            if (turns) turn(walker);
        }
        const IPoint way = walker.next - walker.tile;
        const double x = walker.tile.x + way.x * walker.way - way.y * walker.side,
                     y = walker.tile.y + way.y * walker.way + way.x * walker.side;
        const QPointF feet = worldOf(x, y) + QPointF(0, 16);
        walker.sprite.place(feet, float(feet.y()) - 16);
    }
}

void StreetLife::live(double seconds, const QRectF& view, engine::MapLayer& smoke, engine::MapLayer& water)
{
    m_time += seconds;
    walk(seconds);
    std::erase_if(m_bursts, [this](const Burst& burst) { return m_time > burst.start + kBurst; });
    draw(view, smoke, water);
    drawBursts(smoke);
}

void StreetLife::drawBursts(engine::MapLayer& layer) const
{
    constexpr int kSparks = 16;
    for (const Burst& burst : m_bursts) {
        if (m_time < burst.start) continue;
        for (uint32_t i = 0; i < kSparks; ++i) {
            const double age = (m_time - burst.start) / kBurst * (1 + .5 * lot(i + 3));
            if (age >= 1) continue;
            const double angle = 2 * M_PI * (i + lot(i)) / kSparks, out = (30 + 40 * lot(i + 7)) * std::sqrt(age);
            const QVector3D at(burst.at + QPointF(out * std::cos(angle), out * std::sin(angle) / 2 + 46 * age));
            const double size = (5 + 6 * lot(i + 11)) * (1 - age) + 2;
            layer.facing(at, QRectF(-size, -size, 2 * size, 2 * size), Shape::Puff,
                         engine::tint(QColor(255, 206, 74), 1 - age * age, .25));
        }
    }
}

// Every puff and glint is a function of time, so there is nothing to keep.
void StreetLife::draw(const QRectF& view, engine::MapLayer& smoke, engine::MapLayer& water) const
{
    if (!smoke.corners.empty()) smoke.clear();
    if (!water.corners.empty()) water.clear();
    const QRectF near = view.adjusted(-60, -200, 60, 60);
    for (size_t i = 0; i < m_places.hearths.size(); ++i) {
        const auto& [at, strength] = m_places.hearths[i];
        if (!near.contains(at)) continue;
        constexpr int kPuffs = 9;
        for (int k = 0; k < kPuffs; ++k) {
            const uint32_t seed = uint32_t(i * 131 + size_t(k));
            const double life = m_time * (.15 + .04 * lot(seed)) + double(k) / kPuffs, age = life - std::floor(life);
            const double size = (6 + 17 * age) * strength, sway = 5 * std::sin(m_time * .7 + seed) * age;
            const QVector3D place(float(at.x() + 16 * age * strength + sway), float(at.y() + 62 * age * strength), 0);
            const double alpha = .95 * std::min(1., age * 6) * (1 - age) * std::min(1.f, strength + .2f);
            smoke.facing(place, QRectF(-size, -size, 2 * size, 2 * size), Shape::Puff,
                         engine::tint(QColor(228, 222, 214), alpha));
        }
    }
    for (IPoint tile : m_places.water) {
        const uint32_t seed = uint32_t(tile.y * kTiles + tile.x);
        if (lot(seed) > .35f) continue;
        const QPointF at = worldOf(tile.x, tile.y) + QPointF(24 * (lot(seed + 7) - .5), 16 + 10 * (lot(seed + 9) - .5));
        if (!near.contains(at)) continue;
        const double life = m_time * (.22 + .1 * lot(seed + 3)) + lot(seed + 5), age = life - std::floor(life),
                     shine = std::sin(age * M_PI);
        if (shine < .15) continue;
        const float wide = float(5 + 6 * lot(seed + 11)) * float(shine), drift = float(8 * age);
        water.flat(QVector3D(float(at.x()) + drift, float(at.y()), 0), {wide, 0, 0}, {0, 1.1f, 0}, Shape::Puff,
                   engine::tint(QColor(255, 255, 245), .75 * shine, .5));
    }
}
