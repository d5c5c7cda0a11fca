#include "screens/empire/map/PlaceLayers.h"

#include "model/empire/MapDefinition.h"
#include "screens/empire/map/EmpireZoom.h"

#include <algorithm>
#include <cmath>

using engine::MapLayer;
using engine::Shape;
using engine::tint;

namespace {

const QVector3D kRight(1, 0, 0), kAhead(0, 1, 0);                          // the map never turns
constexpr double kTown = 2.7, kVillage = 3.2, kHill = 2.8, kWalker = 2.4;  // map units to a unit of the pictures

double sizeOf(PlaceLook::Kind kind) { return kind == PlaceLook::Capital || kind == PlaceLook::City ? kTown : kVillage; }

eZoomDistances pictureFrom(PlaceLook::Kind kind)
{
    return kind == PlaceLook::Settlement ? eZoomDistances::barbVillageSprites : eZoomDistances::playerCitySprites;
}

eZoomDistances dotFrom(PlaceLook::Kind kind)
{
    switch (kind) {
    case PlaceLook::Capital: return eZoomDistances::capitalCircles;
    case PlaceLook::City: return eZoomDistances::playerCityCircles;
    case PlaceLook::Settlement: return eZoomDistances::barbVillageSprites;
    default: return eZoomDistances::barbTownCircles;
    }
}

std::string reliefPicture(int frame)
{
    return frame < 5 ? "mountain_" + std::to_string(frame) : "wood_" + std::to_string((frame - 5) % 3);
}

/// A lot that is the same each time.
double lotOf(int number) { return double(quint32(number) * 2654435761u >> 8 & 0xffff) / 0xffff; }

}

PlaceLayers::PlaceLayers(engine::MapCanvas& canvas, const EmpireSprites& sprites, const MapDefinition& map)
    : m_sprites(sprites),
      m_names(QFont("Linux Libertine O", -1, QFont::DemiBold), QColor("#fff8e6"), QColor(48, 26, 20, 235)),
      m_numerals(QFont("Linux Libertine O", -1, QFont::Bold)),
      m_hillShadows(canvas.addLayer(sprites.textures())),
      m_shadows(canvas.addLayer(sprites.textures())),
      m_relief(canvas.addLayer(sprites.textures())),
      m_ring(canvas.addLayer()),
      m_settlements(canvas.addLayer(sprites.textures())),
      m_pictures(canvas.addLayer(sprites.textures())),
      m_goods(canvas.addLayer(sprites.textures())),
      m_groups(canvas.addLayer()),
      m_walkers(canvas.addLayer(sprites.textures())),
      m_counts(canvas.addLayer(m_numerals.textures())),
      m_smallDots(canvas.addLayer()),
      m_cityDots(canvas.addLayer()),
      m_capitalDots(canvas.addLayer()),
      m_placeNames(canvas.addLayer(m_names.textures())),
      m_capitalNames(canvas.addLayer(m_names.textures()))
{
    layRelief(map);
}

void PlaceLayers::layRelief(const MapDefinition& map)
{
    std::vector<MapFile::Decoration> hills = map.mapDefinitionDecorations;
    std::ranges::sort(hills, std::greater(), &MapFile::Decoration::y);
    for (const MapFile::Decoration& hill : hills) {
        const engine::Picture& picture = m_sprites.find(reliefPicture(hill.frame));
        const QVector3D at(hill.x, hill.y, 0);
        const double light = .9 + .1 * lotOf(int(hill.x * 7 + hill.y));
        shade(m_hillShadows, picture, at, kRight, kAhead, .22, kHill * hill.scale);
        stand(m_relief, picture, at, tint(QColor::fromRgbF(float(light), float(light), float(light))),
              kHill * hill.scale);
    }
}

void PlaceLayers::show(std::vector<PlaceLook> places)
{
    std::ranges::sort(places, [](const PlaceLook& a, const PlaceLook& b) { return a.at.y() > b.at.y(); });
    if (places == m_places) return;
    m_places = std::move(places);
    writePlaces();
    writeChosen();
}

void PlaceLayers::writePlaces()
{
    for (MapLayer* layer : {&m_shadows, &m_settlements, &m_pictures, &m_goods, &m_smallDots, &m_cityDots,
                            &m_capitalDots, &m_placeNames, &m_capitalNames})
        layer->clear();
    for (const PlaceLook& place : m_places) {
        const QVector3D at(place.at);
        const double size = sizeOf(place.kind);
        const engine::Picture& picture = m_sprites.find(place.picture);
        MapLayer& pictures = place.kind == PlaceLook::Settlement ? m_settlements : m_pictures;
        shade(m_shadows, picture, at, kRight, kAhead, .26, size);
        stand(pictures, picture, at, place.isGrey ? tint(QColor("#ddd8ce")) : 0xffffffff, size);
        if (place.goods != Commodities::nothing) {
            constexpr double sign = 2.6;
            const QVector3D above = at + QVector3D(float(size * .75), float(size * .55), 0);
            stand(m_goods, m_sprites.sign(place.goods), above, 0xffffffff, sign);
        }

        const bool isCapital = place.kind == PlaceLook::Capital, isCity = place.kind == PlaceLook::City;
        if (place.kind != PlaceLook::Settlement) {
            const double radius = isCapital ? 5.5 : isCity ? 4.4 : 3.4, rim = radius + 2;
            MapLayer& dots = isCapital ? m_capitalDots : isCity ? m_cityDots : m_smallDots;
            const QColor colour = place.isMine                           ? QColor("#f49354")
                                  : isCapital                            ? QColor("#e54f4a")
                                  : isCity                               ? QColor("#f3dfae")
                                  : place.kind == PlaceLook::SacredSpace ? QColor("#9a958c")
                                                                         : QColor("#ffffff");
            dots.facing(at, QRectF(-rim, -rim, 2 * rim, 2 * rim), Shape::Disc, tint(QColor("#4a2a1c")));
            dots.facing(at, QRectF(-radius, -radius, 2 * radius, 2 * radius), Shape::Disc, tint(colour));
        }
        if (!place.name.isEmpty())
            m_names.beneath(isCapital ? m_capitalNames : m_placeNames, place.name, place.at, isCapital ? 25 : 20,
                            isCapital ? 30 : 24, place.isMine ? tint(QColor("#ffd9a0")) : 0xffffffff);
    }
}

void PlaceLayers::select(int64_t shardID)
{
    if (std::exchange(m_chosen, shardID) != shardID) writeChosen();
}

void PlaceLayers::writeChosen()
{
    m_ring.clear();
    const auto place = std::ranges::find(m_places, m_chosen, &PlaceLook::shardID);
    if (m_chosen < 0 || place == m_places.end()) return;
    const float radius = place->kind == PlaceLook::Capital || place->kind == PlaceLook::City ? 7.5f : 5;
    const QVector3D at(place->at);
    m_ring.flat(at, {radius * 1.25f, 0, 0}, {0, radius * 1.25f, 0}, Shape::Puff, tint(QColor("#ffe9a8"), .9));
    m_ring.flat(at, {radius, 0, 0}, {0, radius, 0}, engine::ring(.09), tint(QColor("#5b3e20")));
    m_ring.flat(at, {radius * .985f, 0, 0}, {0, radius * .985f, 0}, engine::ring(.06), tint(QColor("#f6dc9a")));
}

bool PlaceLayers::show(std::vector<TravellerLook> travellers, double seconds)
{
    std::ranges::sort(travellers, [](const TravellerLook& a, const TravellerLook& b) { return a.at.y() > b.at.y(); });
    const bool isStill = std::ranges::all_of(travellers, [](const TravellerLook& one) { return one.way.isNull(); });
    if (isStill && travellers == m_travellers) return false;
    m_travellers = std::move(travellers);
    for (MapLayer* layer : {&m_groups, &m_walkers, &m_counts}) layer->clear();
    for (const TravellerLook& one : m_travellers) {
        const QVector3D at(one.at);
        const bool stands = one.way.isNull();
        const int side = stands ? 6 : int(std::lround(std::atan2(one.way.y(), one.way.x()) * 4 / M_PI)) & 7;
        const int step = stands ? 0 : int(seconds * 6 + lotOf(int(one.ID)) * 4);
        const engine::Picture& picture = m_sprites.walker(one.who, step, side);
        // Friend or foe is seen at the feet.
        const QColor ground = one.isMine ? QColor("#f2b35a") : one.isHostile ? QColor("#b23a2e") : QColor("#5f86b0");
        m_groups.flat(at, {2.3f, 0, 0}, {0, 2.3f, 0}, Shape::Disc, tint(ground, .75));
        m_groups.flat(at, {2.3f, 0, 0}, {0, 2.3f, 0}, engine::ring(.12), tint(QColor("#3a2018")));
        shade(m_walkers, picture, at, kRight, kAhead, .3, kWalker);
        stand(m_walkers, picture, at, one.isBeaten ? tint(QColor("#a9a6a0")) : 0xffffffff, kWalker);
        if (one.load != Commodities::nothing)
            stand(m_walkers, m_sprites.sign(one.load), at + QVector3D(1.9f, .4f, 3), 0xffffffff, 1.8);
        if (one.count > 1) m_numerals.write(m_counts, at, {0, -2}, 1.7, std::to_string(one.count));
    }
    return true;
}

void PlaceLayers::update(double height, double pixel)
{
    using enum eZoomDistances;
    for (MapLayer* layer : {&m_smallDots, &m_cityDots, &m_capitalDots, &m_placeNames, &m_capitalNames})
        layer->scale = pixel;
    const double pictures = shownBelow(playerCitySprites, height);
    m_pictures.opacity = m_goods.opacity = m_ring.opacity = pictures;
    m_settlements.opacity = shownBelow(barbVillageSprites, height);
    m_groups.opacity = m_walkers.opacity = m_counts.opacity = shownBelow(movingObjectsAppear, height);
    m_relief.opacity = shownBelow(subregionLineThreshold, height);
    // From afar towns are drawn larger than they are, and cast no shadows.
    constexpr double trueBelow = 110;
    const double larger = std::pow(std::max(1., height / trueBelow), .55);
    for (MapLayer* layer : {&m_relief, &m_settlements, &m_pictures, &m_goods}) layer->scale = larger;
    m_shadows.opacity = m_hillShadows.opacity = std::clamp(2 - height / trueBelow, 0., 1.);
    m_smallDots.opacity = shownBelow(barbTownCircles, height) - pictures;
    m_cityDots.opacity = shownBelow(playerCityCircles, height) - pictures;
    m_capitalDots.opacity = shownBelow(capitalCircles, height) - pictures;
    m_placeNames.opacity = shownBelow(barbVillageSprites, height);
    m_capitalNames.opacity = shownBelow(subRegionsShow, height);
}

const PlaceLook* PlaceLayers::placeAt(const engine::MapCamera& camera, QPointF pixel, double height) const
{
    const PlaceLook* nearest = nullptr;
    double least = 1;
    for (const PlaceLook& place : m_places) {
        if (shownBelow(dotFrom(place.kind), height) < .5) continue;
        const bool isPicture = shownBelow(pictureFrom(place.kind), height) > .5;
        const double reach = isPicture ? std::max(18., sizeOf(place.kind) * 1.5 * camera.pose().zoom) : 18;
        const QPointF away = camera.toScreen(place.at) - pixel;
        const double distance = std::hypot(away.x(), away.y()) / reach;
        if (distance < least) least = distance, nearest = &place;
    }
    return nearest;
}

const TravellerLook* PlaceLayers::traveller(int64_t ID) const
{
    const auto found = std::ranges::find(m_travellers, ID, &TravellerLook::ID);
    return found != m_travellers.end() ? &*found : nullptr;
}

bool PlaceLayers::areTravellersShown(double height) const
{
    return shownBelow(eZoomDistances::movingObjectsAppear, height) > 0;
}

const TravellerLook* PlaceLayers::travellerAt(const engine::MapCamera& camera, QPointF pixel, double height) const
{
    if (!areTravellersShown(height)) return nullptr;
    const TravellerLook* nearest = nullptr;
    double least = std::max(16., 2.4 * camera.pose().zoom);
    for (const TravellerLook& one : m_travellers) {
        const QPointF away = camera.toScreen(QVector3D(float(one.at.x()), float(one.at.y()), 1.5f)) - pixel;
        const double distance = std::hypot(away.x(), away.y());
        if (distance < least) least = distance, nearest = &one;
    }
    return nearest;
}
