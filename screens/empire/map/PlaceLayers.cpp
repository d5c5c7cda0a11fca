#include "screens/empire/map/PlaceLayers.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "base/ValueAt.h"
#include "engine/map/Ground.h"
#include "screens/empire/map/EmpireZoom.h"
#include "screens/empire/map/NameSpots.h"
#include "ui/Colours.h"

#include <algorithm>
#include <cmath>

using engine::kUntinted;
using engine::MapLayer;
using engine::Shape;
using engine::tint;

namespace {

// Map units per unit of the pictures. Pictures of small places are enlarged a little more.
constexpr double kLargePlace = 3.9;
constexpr double kSmallPlace = 4.3;
constexpr double kWalker = 3.1;

bool isLarge(PlaceLook::Kind kind) { return kind == PlaceLook::Capital || kind == PlaceLook::City; }
double sizeOf(PlaceLook::Kind kind) { return isLarge(kind) ? kLargePlace : kSmallPlace; }

/// Returns the zoom at which a place's dot appears. Villages have none and appear as pictures.
eZoomDistances zoomOfDot(PlaceLook::Kind kind)
{
    switch (kind) {
    case PlaceLook::Capital: return eZoomDistances::capitalCircles;
    case PlaceLook::City: return eZoomDistances::playerCityCircles;
    case PlaceLook::Settlement: return eZoomDistances::barbVillageSprites;
    default: return eZoomDistances::barbTownCircles;
    }
}

/// Returns the zoom at which a place's name appears if it has room.
eZoomDistances zoomOfName(PlaceLook::Kind kind)
{
    switch (kind) {
    case PlaceLook::Capital: return eZoomDistances::capitalTextsAppear;
    case PlaceLook::City: return eZoomDistances::barbTownSprites;
    default: return eZoomDistances::barbVillageSprites;
    }
}

constexpr double kWindowHeight = 1080;  // pixels

/// Returns the height of a name's letters in pixels, for a window of the height kWindowHeight.
double letterHeight(PlaceLook::Kind kind) { return kind == PlaceLook::Capital ? 25 : 20; }

/// Returns the radius of the golden ground around a place of the player.
float goldRadiusOf(const PlaceLook& place)
{
    return float(sizeOf(place.kind) * (place.kind == PlaceLook::City ? 2.3 : 1.7));
}
/// Returns how far a place's picture reaches up the map.
float pictureHeightOf(const PlaceLook& place) { return isLarge(place.kind) ? 8 : 6; }
/// Returns the radius of the ring that the place's panel draws around it.
float ringRadiusOf(const PlaceLook& place) { return isLarge(place.kind) ? 7.5f : 5; }

/// Makes the last picture of a layer grey.
void makeGrey(MapLayer& layer)
{
    constexpr size_t kCornersOfPicture = 4;
    for (size_t i = layer.corners.size() - kCornersOfPicture; i < layer.corners.size(); ++i)
        layer.corners[i].kind |= engine::Corner::kGrey;
}

}

PlaceLayers::PlaceLayers(engine::MapCanvas& canvas, const EmpireSprites& sprites)
    : m_sprites(sprites),
      m_names(QFont(ui::kWrittenFont, ui::kAnySize, QFont::DemiBold), QColor("#fff8e6"), QColor(48, 26, 20, 235), '!',
              '~'),
      m_numerals(QFont(ui::kWrittenFont, ui::kAnySize, QFont::Bold)),
      m_ownGrounds(canvas.addLayer()),
      m_shadows(canvas.addLayer(sprites.textures())),
      m_glow(canvas.addLayer()),
      m_route(canvas.addLayer()),
      m_settlements(canvas.addLayer(sprites.textures())),
      m_pictures(canvas.addLayer(sprites.textures())),
      m_fires(canvas.addLayer(sprites.textures())),
      m_goods(canvas.addLayer(sprites.textures())),
      m_sides(canvas.addLayer()),
      m_walkers(canvas.addLayer(sprites.textures())),
      m_health(canvas.addLayer()),
      m_counts(canvas.addLayer(m_numerals.textures())),
      m_smallDots(canvas.addLayer()),
      m_townSigns(canvas.addLayer(sprites.textures())),
      m_cityDots(canvas.addLayer()),
      m_capitalDots(canvas.addLayer())
{
    for (size_t i = 0; i < std::size(kNameSteps); ++i) m_nameLayers.push_back(&canvas.addLayer(m_names.textures()));
}

void PlaceLayers::show(std::vector<PlaceLook> places)
{
    // From north to south, so that southern pictures cover those behind them
    std::ranges::sort(places, std::greater(), [](const PlaceLook& place) { return place.position.y(); });
    if (!setIfDifferent(m_places, std::move(places))) return;
    writePlaces();
    writeGlowAndNames();
}

void PlaceLayers::writePlaces()
{
    for (MapLayer* layer : {&m_ownGrounds, &m_shadows, &m_settlements, &m_pictures, &m_goods, &m_smallDots,
                            &m_townSigns, &m_cityDots, &m_capitalDots})
        layer->clear();
    for (const PlaceLook& place : m_places) {
        const QVector3D position(place.position);
        const double size = sizeOf(place.kind);
        const engine::Picture& picture = m_sprites.find(place.picture);
        MapLayer& pictures = place.kind == PlaceLook::Settlement ? m_settlements : m_pictures;
        if (place.isOwn) {  // golden ground
            const float radius = goldRadiusOf(place);
            m_ownGrounds.addOnGround(position, radius, Shape::Puff, tint("#ffd27a", 0.95));
            m_ownGrounds.addOnGround(position, radius * 0.86f, engine::ring(0.2), tint("#f4a35c", 0.9));
        }
        addShadow(m_shadows, picture, position, kRight, kAhead, 0.24, size);
        addPicture(pictures, picture, position, place.isGrey ? tint("#c4c1ba") : kUntinted, size);
        if (place.isGrey) makeGrey(pictures);
        if (place.goods != Commodities::nothing) {
            constexpr double kSignHeight = 2.4;
            const QVector3D above = position + QVector3D(float(size * 0.95), float(size * 0.62), 0);
            addPicture(m_goods, m_sprites.sign(place.goods), above, kUntinted, kSignHeight);
            if (place.isGrey) makeGrey(m_goods);
        }
        writeDot(place);
    }
}

void PlaceLayers::writeNames()
{
    for (MapLayer* layer : m_nameLayers) layer->clear();
    m_writtenNames.clear();
    // The most important first, as the others give way to them
    std::vector<std::reference_wrapper<const PlaceLook>> places(m_places.begin(), m_places.end());
    std::ranges::stable_sort(places, {}, &PlaceLook::kind);
    std::vector<PlacedName> names;
    for (const PlaceLook& place : places) {
        if (place.name.isEmpty()) continue;
        const double letterSize = letterHeight(place.kind);
        const float groundRadius =
            std::max(place.isOwn ? goldRadiusOf(place) : 0, place.shardID == m_selected ? ringRadiusOf(place) : 0);
        // Pixels from the place, or from the edge of the ground or ring around it, down to the name's middle
        const double distanceBelow = letterSize * (groundRadius > 0 ? 0.7 : 1.3);
        // The best first: below the place, above it, below to the left or right, below its armies.
        const NameSpot spots[] = {{.north = -groundRadius, .down = distanceBelow},
                                  {.north = pictureHeightOf(place), .down = -letterSize / 2},
                                  {.north = -groundRadius, .down = distanceBelow, .east = -kBesideArmy},
                                  {.north = -groundRadius, .down = distanceBelow, .east = kBesideArmy},
                                  {.north = -kBeneathArmies, .down = letterSize * 0.7}};
        // The ground around an own city moves its name down, where it would seem to belong to a city beneath.
        std::vector<QPointF> obstacles = m_armies;
        if (place.isOwn)
            for (const PlaceLook& other : m_places)
                if (&other != &place && isLarge(other.kind)) obstacles.push_back(other.position);
        PlacedName name{.place = place.position,
                        .halfWidth = m_names.width(place.name) * letterSize / 2,
                        .step = size_t(indexIn(kNameSteps, heightAt(zoomOfName(place.kind))))};
        findFreeSpot(name, spots, obstacles, names, m_windowHeight);
        names.push_back(name);
        MapLayer& layer = *m_nameLayers[name.step];
        m_names.writeFacing(layer, place.name, name.position(), letterSize, name.spot.down,
                            place.isOwn ? tint("#ffd9a0") : kUntinted);
        const QRectF box(-name.halfWidth, name.spot.down - letterSize / 2, 2 * name.halfWidth, letterSize);
        m_writtenNames.push_back({&place, &layer, name.position(), box});
    }
}

/// Writes what stands for a place when seen from far away. Villages aren't shown there.
void PlaceLayers::writeDot(const PlaceLook& place)
{
    if (place.kind == PlaceLook::Settlement) return;
    const QVector3D position(place.position);
    if (place.product != Commodities::nothing) {  // a town shows the sign of its product in place of a dot
        constexpr double kSignHeight = 22;
        return addPicture(m_townSigns, m_sprites.sign(place.product), position, kUntinted, kSignHeight);
    }
    const bool isCapital = place.kind == PlaceLook::Capital;
    const bool isCity = place.kind == PlaceLook::City;
    double radius = 3.4;
    MapLayer* dots = &m_smallDots;
    if (isCity) {
        radius = 4.4;
        dots = &m_cityDots;
    }
    if (isCapital) {
        radius = 5.5;
        dots = &m_capitalDots;
    }
    const double rim = radius + 2;
    QColor colour(DotColours::kStronghold);
    if (place.isOwn) colour = DotColours::kOwn;
    else if (isCapital) colour = DotColours::kCapital;
    else if (isCity) colour = DotColours::kCity;
    else if (place.kind == PlaceLook::SacredSpace) colour = DotColours::kSacredSpace;
    dots->addFacingCamera(position, rim, Shape::Disc, tint("#4a2a1c"));
    dots->addFacingCamera(position, radius, Shape::Disc, tint(colour));
}

bool PlaceLayers::animateFires(const QRectF& area, double seconds)
{
    if (!m_fires.corners.empty()) m_fires.clear();
    for (const PlaceLook& place : m_places) {
        if (!place.isBurning || !area.contains(place.position)) continue;
        constexpr int kPictures = 4;
        constexpr double kPicturesPerSecond = 7;
        const double offset = engine::randomOf(int(place.shardID)) * kPictures;  // so that fires don't flicker together
        const int picture = int(seconds * kPicturesPerSecond + offset) % kPictures;
        addPicture(m_fires, m_sprites.find("fire_" + std::to_string(picture)), QVector3D(place.position), kUntinted,
                   sizeOf(place.kind));
    }
    return !m_fires.corners.empty();
}

bool PlaceLayers::showRoute(const std::optional<Route>& route)
{
    if (!setIfDifferent(m_shownRoute, route)) return false;
    m_route.clear();
    if (!route) return true;
    constexpr double kDash = 2.6;
    constexpr double kGap = 1.7;
    constexpr double kWidth = 0.55;
    const auto drawDashes = [this](QPointF from, QPointF to, quint32 colour) {
        const QPointF line = to - from;
        const double length = engine::lengthOf(line);
        for (double distance = 0; distance < length; distance += kDash + kGap)
            m_route.line(QVector3D(from + line * (distance / length)),
                         QVector3D(from + line * (std::min(distance + kDash, length) / length)), kWidth, colour);
    };
    drawDashes(route->from, route->position, tint("#5b3e28", 0.55));
    drawDashes(route->position, route->to, tint("#fff3cf"));
    // From far away, neither places nor travellers are visible. So a ring marks each end, and a disc the traveller.
    for (const auto& [position, radius] : {std::pair(route->from, 2.6f), {route->to, 4.4f}})
        m_route.addOnGround(QVector3D(position), radius, engine::ring(0.10), tint("#fff3cf"));
    m_route.addOnGround(QVector3D(route->position), 1.5f, Shape::Disc, tint("#f2b35a"));
    return true;
}

void PlaceLayers::select(int64_t shardID)
{
    if (setIfDifferent(m_selected, shardID)) writeGlowAndNames();
}

double PlaceLayers::ringRadius() const
{
    const auto* place = findIn(m_places, m_selected, &PlaceLook::shardID);
    return place ? ringRadiusOf(*place) : 0;
}

/// Draws the glow below the selected place, whose name moves down to make room.
void PlaceLayers::writeGlowAndNames()
{
    m_glow.clear();
    writeNames();
    const auto* place = findIn(m_places, m_selected, &PlaceLook::shardID);
    if (m_selected < 0 || !place) return;
    const float radius = ringRadiusOf(*place);
    const QVector3D position(place->position);
    m_glow.addOnGround(position, radius * 1.25f, Shape::Puff, tint("#ffe9a8", 0.9));
}

void PlaceLayers::keepNamesClearOf(std::vector<QPointF> armies)
{
    if (setIfDifferent(m_armies, std::move(armies))) writeNames();
}

bool PlaceLayers::show(std::vector<TravellerLook> travellers, double seconds)
{
    // From north to south, like places
    std::ranges::sort(travellers, std::greater(),
                      [](const TravellerLook& traveller) { return traveller.position.y(); });
    const bool isStill =
        std::ranges::all_of(travellers, [](const TravellerLook& traveller) { return traveller.direction.isNull(); });
    if (isStill && travellers == m_travellers) return false;
    m_travellers = std::move(travellers);
    for (MapLayer* layer : {&m_sides, &m_walkers, &m_health, &m_counts}) layer->clear();
    for (const TravellerLook& traveller : m_travellers) {
        writeFigure(traveller, seconds);
        if (traveller.health >= 0) writeHealth(traveller);
    }
    writeCounts();
    return true;
}

void PlaceLayers::writeFigure(const TravellerLook& traveller, double seconds)
{
    // Directions are numbered as in EmpireSprites::walker().
    constexpr int kDirections = EmpireSprites::kDirections;
    constexpr int kTowardsCamera = 6;
    constexpr double kStepsPerSecond = 6;
    const QVector3D position(traveller.position);
    const bool isStanding = traveller.direction.isNull();
    const double angle = std::atan2(traveller.direction.y(), traveller.direction.x());
    const int eighthsOfTurn = int(std::lround(angle / (2 * M_PI) * kDirections));  // -4 to 4
    const int direction = isStanding ? kTowardsCamera : wrapped(eighthsOfTurn, kDirections);
    // So that travellers don't walk in step.
    const double offset = engine::randomOf(int(traveller.ID)) * EmpireSprites::kPicturesOfWalk;
    const int step = isStanding ? 0 : int(seconds * kStepsPerSecond + offset);
    const engine::Picture& picture = m_sprites.walker(traveller.figure, step, direction);
    // The colour of the disc below the feet is gold for own travellers, and red for those who threaten an own place.
    constexpr float kRadius = 2.9f;
    QColor sideColour("#5f86b0");
    if (traveller.isOwn) sideColour = "#f2b35a";
    else if (traveller.isEnemy) sideColour = "#b23a2e";
    m_sides.addOnGround(position, kRadius, Shape::Disc, tint(sideColour, 0.75));
    m_sides.addOnGround(position, kRadius, engine::ring(0.12), tint("#3a2018"));
    addShadow(m_walkers, picture, position, kRight, kAhead, 0.3, kWalker);
    addPicture(m_walkers, picture, position, traveller.isBeaten ? tint("#a9a6a0") : kUntinted, kWalker);
    if (traveller.load == Commodities::nothing) return;  // only ships carry something
    constexpr double kSignHeight = 1.8;
    const QVector3D besideSail = position + QVector3D(2.4f, 0.5f, 3.8f);
    addPicture(m_walkers, m_sprites.sign(traveller.load), besideSail, kUntinted, kSignHeight);
}

/// Draws the health of a legion's fort, as a bar below the legion's feet.
void PlaceLayers::writeHealth(const TravellerLook& traveller)
{
    constexpr double kLength = 4.6;
    constexpr double kHeight = 0.5;
    constexpr double kRim = 0.18;
    const QVector3D position(traveller.position);
    const QRectF bar(-kLength / 2, -1.75, kLength, kHeight);
    QColor colour("#c8452f");
    if (traveller.health > 0.6) colour = "#6fae4a";
    else if (traveller.health > 0.25) colour = "#e0a63a";
    m_health.addFacingCamera(position, bar.adjusted(-kRim, -kRim, kRim, kRim), Shape::Fill, tint("#33201a"));
    m_health.addFacingCamera(position, QRectF(bar.topLeft(), QSizeF(kLength * traveller.health, kHeight)), Shape::Fill,
                             tint(colour));
}

/// Writes the numbers below figures. Where two would overlap, those of marching armies are left out.
void PlaceLayers::writeCounts()
{
    constexpr double kRoom = 3.6;  // map units that a number needs in each direction
    std::vector<QPointF> written;
    for (const bool isStanding : {true, false})
        for (const TravellerLook& traveller : m_travellers) {
            if (traveller.count < 2 || traveller.direction.isNull() != isStanding) continue;
            const bool isCovered = std::ranges::any_of(written, [&traveller](QPointF position) {
                return std::abs(position.x() - traveller.position.x()) < kRoom &&
                       std::abs(position.y() - traveller.position.y()) < kRoom;
            });
            if (isCovered && !isStanding) continue;
            written.push_back(traveller.position);
            constexpr double kSize = 2.1;
            const QPointF belowFeet(0, -3.3);
            m_numerals.write(m_counts, QVector3D(traveller.position), belowFeet, kSize, std::to_string(traveller.count),
                             traveller.isGroup ? tint("#ffd27a") : kUntinted);
        }
}

void PlaceLayers::update(double height, double pixel)
{
    using enum eZoomDistances;
    const double windowHeight = height / pixel;
    const double scale = pixel * std::clamp(windowHeight / kWindowHeight, 0.7, 1.5);
    if (setIfDifferent(m_windowHeight, std::round(height / scale))) writeNames();
    for (MapLayer* layer : {&m_smallDots, &m_townSigns, &m_cityDots, &m_capitalDots}) layer->scale = scale;
    for (size_t i = 0; i < m_nameLayers.size(); ++i) {
        const double fadeLength = kNameSteps[i] * 0.1;
        m_nameLayers[i]->scale = scale;
        m_nameLayers[i]->opacity = std::clamp((kNameSteps[i] - height) / fadeLength + 1, 0.0, 1.0);
    }
    const double opacityOfPictures = opacityBelow(playerCitySprites, height);
    m_pictures.opacity = m_goods.opacity = m_glow.opacity = m_ownGrounds.opacity = m_fires.opacity = opacityOfPictures;
    m_settlements.opacity = opacityBelow(barbVillageSprites, height);
    m_sides.opacity = m_walkers.opacity = m_health.opacity = m_counts.opacity =
        opacityBelow(movingObjectsAppear, height);
    for (MapLayer* layer : {&m_settlements, &m_pictures, &m_fires, &m_goods})
        layer->scale = scaleOfPictures(height, /*growth=*/0.55);
    m_shadows.opacity = opacityOfShadows(height);
    m_smallDots.opacity = m_townSigns.opacity = opacityBelow(barbTownCircles, height) - opacityOfPictures;
    m_cityDots.opacity = opacityBelow(playerCityCircles, height) - opacityOfPictures;
    m_capitalDots.opacity = opacityBelow(capitalCircles, height) - opacityOfPictures;
}

const PlaceLook* PlaceLayers::placeAt(const engine::MapCamera& camera, QPointF pixel, double height) const
{
    constexpr double kMinReach = 18;                       // pixels around a place that belong to it
    const auto distanceOf = [&](const PlaceLook& place) {  // as a part of the place's reach
        if (opacityBelow(zoomOfDot(place.kind), height) < 0.5) return HUGE_VAL;
        const bool isVillage = place.kind == PlaceLook::Settlement;
        const bool isPicture = opacityBelow(zoomOfPicture(isVillage), height) > 0.5;
        const double radius = isPicture ? sizeOf(place.kind) * 1.5 * camera.pose().zoom : 0;
        return engine::lengthOf(camera.toScreen(place.position) - pixel) / std::max(kMinReach, radius);
    };
    const PlaceLook* nearest = findNearest(m_places, /*limit=*/1.0, distanceOf);
    if (nearest && distanceOf(*nearest) < 0.5) return nearest;  // farther from a place's middle, names come first
    for (const WrittenName& name : m_writtenNames) {
        const QPointF offset = (pixel - camera.toScreen(name.position)) / (name.layer->scale * camera.pose().zoom);
        if (name.layer->opacity > 0.5 && name.box.contains(offset)) return name.place;
    }
    return nearest;
}

const TravellerLook* PlaceLayers::traveller(int64_t ID) const { return findIn(m_travellers, ID, &TravellerLook::ID); }

bool PlaceLayers::areTravellersShown(double height) const
{
    return opacityBelow(eZoomDistances::movingObjectsAppear, height) > 0;
}

const TravellerLook* PlaceLayers::travellerAt(const engine::MapCamera& camera, QPointF pixel, double height) const
{
    if (!areTravellersShown(height)) return nullptr;
    constexpr double kMinReach = 16;        // pixels around a figure that belong to it
    constexpr float kMiddleOfFigure = 1.5;  // above the ground
    const double reach = std::max(kMinReach, kWalker * camera.pose().zoom);
    return findNearest(m_travellers, reach, [&](const TravellerLook& traveller) {
        const QVector3D middle = QVector3D(traveller.position) + QVector3D(0, 0, kMiddleOfFigure);
        return engine::lengthOf(camera.toScreen(middle) - pixel);
    });
}
