/*
 * Keeps sprites on the city's map in step with a list of moving figures. show() matches the new
 * list with m_shown, renews looks and poses where they changed, and leaves the position to
 * place(); entries that the list no longer has are dropped. Armies have ids above 0 and a look
 * from lookOf, vehicles have ids below 0 and a sprite with loads. Health, rank and flames aren't
 * sprites: drawBanners() builds them anew from m_shown after a change, and in every frame while
 * something burns.
 */
#include "screens/city/map/CityFigures.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "client/city/BuildingSprites.h"
#include "engine/map/Ground.h"
#include "model/shard/Tiles.h"
#include "screens/city/map/CityMapView.h"
#include "ui/Colours.h"

#include <algorithm>
#include <cmath>

using engine::Shape;

namespace {

constexpr double kPedestalHeight = 5;
constexpr QRectF kPedestalArea(-20, -12, 40, 24);
// Relative to the army's feet
constexpr QPointF kBanner(0, 66);
// Reaches from -37 to 22 across and from 56 to 76 upwards, so kBanner's height of 66 is in its
// middle. It extends farther to the left because the disc with the rank sticks out there.
constexpr QRectF kTappedBanner(-37, 56, 59, 20);  // the banner can be tapped even when trees cover the army

QColor colourOf(CharacterLook::Band band)
{
    using enum CharacterLook::Band;
    switch (band) {
    case Barbarian: return Qt::black;
    case Mine: return "#ffeb04";
    case Friend: return Qt::green;
    case Enemy: break;
    }
    return Qt::red;
}

engine::PicturePtr picture(CityMapView& map, const std::string& figurine)
{
    return map.picture({SpriteCollection::Figurine, figurine});
}

}

// The lift raises everything but the shadow, which stays at the feet. The steps of 0.1 in depth
// keep the parts in order: shadow, pedestal, band and, closest, the character.
void CityFigures::Figurine::place(QPointF feet, float depth, double lift)
{
    const QPointF up(0, lift);
    // A smaller depth is closer to the viewer.
    if (shadow) shadow.place(feet, depth - 0.1f);
    pedestal.place(feet + up, depth - 0.2f);
    band.place(feet + up, depth - 0.3f);
    character.place(feet + up + QPointF(0, kPedestalHeight), depth - 0.4f);
}

// The colour goes to the character alone, as the band's own colour tells whose army it is. The
// band also stays more transparent than the rest: an alpha of 0.45 gives it about 0.34.
void CityFigures::Figurine::tint(QColor colour, double alpha)
{
    character.setTint(colour);
    for (engine::Sprite* part : {&pedestal, &character}) part->setAlpha(alpha);
    band.setAlpha(alpha * 0.75);
}

CityFigures::CityFigures(CityMapView& map) : m_map(map)
{
    QObject::connect(&map, &engine::MapCanvas::frame, &m_receiver, [this](double seconds) {
        m_time += seconds;
        if (m_hasFlames) drawBanners();
    });
}

// drawBanners() has to follow, as banners are shapes in layers of the map and don't go away with
// the entries. With an empty list it empties both layers and ends the flames.
void CityFigures::clear()
{
    m_shown.clear();
    m_faded = 0;
    drawBanners();
}

// The parts are made at the origin with depth 0, so the caller has to place() them. The shadow is
// left empty, which place() allows for.
CityFigures::Figurine CityFigures::makeFigurine(const CharacterLook& look) const
{
    engine::MapScene& things = m_map.things();
    Figurine army;
    army.pedestal = things.add(picture(m_map, "FigurinePedestal"), {}, 0);
    army.band = things.add(picture(m_map, "FigurinePedestal-band"), {}, 0);
    army.band.setTint(colourOf(look.band));
    army.character = things.add(picture(m_map, look.figurine), {}, 0);
    army.character.setGrey(look.health <= 0);
    army.tint(Qt::white);
    return army;
}

void CityFigures::show(const std::vector<EntityFigure>& figures)
{
    bool hasChanged = false;
    for (Shown& shown : m_shown) shown.isSeen = false;
    size_t next = 0;  // both lists have the same order, so that a search is rarely needed
    for (const EntityFigure& figure : figures) {
        // For example, if A, B, C were shown and the list is now A, C, then A matches at 0, C
        // doesn't match B at 1, and the search finds it at 2. B stays unseen and is erased below.
        if (next >= m_shown.size() || m_shown[next].id != figure.id) {
            const auto found = std::ranges::find(m_shown, figure.id, &Shown::id);
            next = size_t(found - m_shown.begin());
            // An unknown id gives next = m_shown.size(), which is just where emplace_back() puts
            // the new entry.
            if (found == m_shown.end()) m_shown.emplace_back().id = figure.id;
        }
        Shown& shown = m_shown[next++];
        shown.isSeen = true;
        const EntityFigure former = std::exchange(shown.figure, figure);
        // An edition is -1 only until the first pass through this loop. As m_edition starts at 0
        // and grows, a new army always differs from it and gets its look read.
        const bool isNew = shown.edition < 0;
        const bool isArmy = figure.id > 0;
        const bool isVehicle = figure.id < 0;  // a cart or ship, which only the client knows
        if (isArmy && shown.edition != m_edition) {
            updateLook(shown);
            hasChanged = true;
        }
        const bool changesPose = former.direction != figure.direction || former.isMoving != figure.isMoving;
        if (isVehicle && (isNew || changesPose)) updateVehicle(shown);
        // Set for vehicles too, although they have no look: otherwise they would count as new in
        // each frame. It must come after isNew and the test for armies, which read the old value.
        shown.edition = m_edition;
        const bool hasMoved = former.x != figure.x || former.y != figure.y;
        if (!isNew && !changesPose && !hasMoved && former.opacity == figure.opacity) continue;
        place(shown);
        hasChanged = true;
    }
    hasChanged |= std::erase_if(m_shown, [](const Shown& shown) { return !shown.isSeen; }) > 0;
    if (hasChanged) drawBanners();
}

void CityFigures::updateLook(Shown& shown)
{
    CharacterLook look = lookOf(shown.id);
    // An equal look keeps its sprites. The test for a character lets a new entry through even if
    // its look equals the default one.
    if (shown.army.character && look == shown.look) return;
    shown.look = std::move(look);
    shown.army = {};
    shown.rankPicture = {};
    // Without a figurine the army stays without sprites. The methods below test army.character
    // before they use it.
    if (shown.look.figurine.empty()) return;
    shown.army = makeFigurine(shown.look);
    if (shown.look.rank > 0) shown.rankPicture = m_map.picture({SpriteCollection::Icons, levelSign(shown.look.rank)});
    colour(shown);
    // The new sprites are still at the origin, and show() skips place() for an army that only got
    // a new look.
    place(shown);
}

/// Shows a cart as a donkey with its load. Ships get their sprite in place(), as they lower their sails in the city.
void CityFigures::updateVehicle(Shown& shown)
{
    const EntityFigure& figure = shown.figure;
    engine::MapScene& things = shown.isUnderBridge ? m_map.ground() : m_map.things();
    const SpriteCollectionStringData load = GetTransportCommodityImageCollection(figure.commodity);
    const bool isShip = figure.type == entityType::DockShip;
    const int numLoads = isShip ? 3 : 1;
    // Sprites are made once and then only change their pose. place() empties the vehicle and its
    // load when it needs them made again in another scene.
    if (!shown.vehicle) {
        shown.vehicle = things.add(nullptr, {}, 0);
        const engine::PicturePtr goods = load.isShown() ? m_map.picture(load) : nullptr;
        for (int i = 0; i < numLoads; ++i) {
            shown.load.push_back(things.add(goods, {}, 0));
            shown.load.back().setScale(isShip ? 0.6 : 0.4);
        }
    }
    if (isShip) return;
    const QString name = QString("ServiceWalker_Donkey_") + (walksUp(figure.direction) ? "TR_" : "BR_");
    const auto frames = things.sheets.frames("Walkers", name);
    // Only two views are drawn, up and down to the right; walking left is their mirror image. A
    // standing donkey shows the frame that ends with 0, as does a walking one without frames.
    constexpr double kFramesPerSecond = 9;
    if (figure.isMoving && !frames.empty()) shown.vehicle.play(frames, kFramesPerSecond);
    else shown.vehicle.show(things.sheets.find("Walkers", name + '0'));
    shown.vehicle.setMirrored(walksLeft(figure.direction));
}

/// Returns whether a bridge is within three tiles of a ship. Ships are longer than a tile.
bool CityFigures::isNearBridge(const EntityFigure& ship) const
{
    // The position is rounded to a tile, and the search follows the two axes but not the
    // diagonals. A ship at (10.6, 20.2) is on tile (11, 20), so x from 8 to 14 and y from 17 to 23
    // are tried. isInside() comes first, so that no tile outside the map is read.
    const IPoint tile(int(std::lround(ship.x)), int(std::lround(ship.y)));
    constexpr int kReach = 3;
    for (int i = -kReach; i <= kReach; ++i)
        for (const IPoint near : {tile + IPoint(i, 0), tile + IPoint(0, i)})
            if (isInside(near) && m_map.tile(near).isABridge()) return true;
    return false;
}

void CityFigures::place(Shown& shown)
{
    const EntityFigure& figure = shown.figure;
    // The middle of the tile's ground, half a tile above its lower corner.
    shown.feet = worldOf(figure.x, figure.y) + QPointF(0, kTileHeight / 2);
    const bool isUnderBridge = figure.type == entityType::DockShip && isNearBridge(figure);
    // The flag has its new value before updateVehicle() runs, which picks the scene by it. The
    // load is cleared because updateVehicle() appends to it.
    if (setIfDifferent(shown.isUnderBridge, isUnderBridge)) {
        // Under a bridge the ship belongs to another scene, which needs sprites of its own.
        shown.vehicle = {};
        shown.load.clear();
        updateVehicle(shown);
    }
    // In front of what stands on the same tile.
    const float depth = shown.isUnderBridge ? CityMapView::kUnderBridges : float(shown.feet.y()) - kTileHeight / 2 - 1;
    if (shown.army.character) shown.army.place(shown.feet, shown.id == m_inFront ? CityMapView::kInFront : depth);
    if (!shown.vehicle) return;
    if (figure.type == entityType::DockShip) {
        // The city's centre, where ships have lowered their sails.
        const auto isInCity = [](float coordinate) { return coordinate >= 51 && coordinate <= 109; };
        constexpr const char* kSides[] = {"barge_D2_", "barge_D3_", "barge_D4_", "barge_D1_"};  // by direction
        // Clamped, as the table has four entries and a direction outside 0 to 3 would read past
        // its ends.
        const std::string side = kSides[std::clamp(toInt(figure.direction), 0, 3)];
        const engine::PicturePtr barge = m_map.picture(
            {SpriteCollection::ResourceTransport, side + (isInCity(figure.x) && isInCity(figure.y) ? "down" : "up")});
        shown.vehicle.show(barge);
        // The picture of the barge names the places of its loads Load1, Load2 and so on. Each load
        // is 0.1 closer than the one before it.
        for (size_t i = 0; i < shown.load.size(); ++i)
            shown.load[i].place(shown.feet + barge->points.value("Load" + QString::number(i + 1)),
                                depth - 0.1f * float(i + 1));
    } else {
        constexpr QPointF kBackOfDonkey(0, 15);
        shown.load.front().place(shown.feet + kBackOfDonkey, depth - 0.1f);
    }
    shown.vehicle.place(shown.feet, depth);
    shown.vehicle.setAlpha(figure.opacity);
    for (engine::Sprite& load : shown.load) load.setAlpha(figure.opacity);
}

void CityFigures::colour(Shown& shown)
{
    if (!shown.army.character) return;
    shown.army.tint(shown.look.isFighting ? "#ff4646" : QColor(Qt::white), shown.id == m_faded ? 0.45 : 1);
}

void CityFigures::fade(int entityID)
{
    m_faded = entityID;
    // All armies are coloured again, so the one that was faded before gets its full alpha back.
    for (Shown& shown : m_shown) colour(shown);
}

void CityFigures::bringToFront(int entityID)
{
    m_inFront = entityID;
    for (Shown& shown : m_shown)
        if (shown.army.character) place(shown);
}

int CityFigures::armyAt(QPointF pixel) const
{
    const double zoom = m_map.camera().pose().zoom;
    constexpr double kSlack = 4;  // a tap this far beside the figure still counts
    const Shown* front = nullptr;
    // On the map y grows upwards, on the screen downwards.
    for (const Shown& shown : m_shown) {
        // A greater y is farther from the viewer, so of several armies under the pixel the nearest
        // wins. With equal y the later one in the list wins.
        const bool isBehind = front && shown.feet.y() > front->feet.y();
        if (!shown.army.character || isBehind) continue;
        // Dividing by the zoom turns pixels into units of the map, so the boxes and the slack grow
        // and shrink with the picture.
        const QPointF fromFeet = (pixel - m_map.camera().toScreen(shown.feet)) / zoom;
        const QPointF offset(fromFeet.x(), -fromFeet.y());
        const QRectF box = shown.army.character.look().picture->box | kPedestalArea;
        // The upper edge gets the pedestal's height as well, since the character stands that much
        // above the feet while its box is measured from its own position.
        if (box.adjusted(-kSlack, -kSlack, kSlack, kSlack + kPedestalHeight).contains(offset) ||
            kTappedBanner.contains(offset))
            front = &shown;
    }
    return front ? front->id : 0;
}

QPointF CityFigures::placeOf(int entityID) const
{
    const auto* found = findIn(m_shown, entityID, &Shown::id);
    return found ? found->feet : QPointF();
}

/// Draws health and rank over each army, and flames where barbarians attack a building.
void CityFigures::drawBanners()
{
    engine::MapLayer& shapes = m_map.bannerShapes();
    engine::MapLayer& pictures = m_map.bannerPictures();
    shapes.clear();
    pictures.clear();
    // Reset here and set again by drawFlames(), so redrawing in each frame stops once no army
    // attacks a building.
    m_hasFlames = false;
    for (const Shown& shown : m_shown) {
        if (!shown.army.character) continue;
        const eStates state = shown.figure.state;
        if (state == eStates::demolishing || state == eStates::attackingBuilding) drawFlames(shown);
        const QVector3D position(shown.feet + kBanner);
        const auto bar = [&](double from, double to, double low, double high, QColor colour, double alpha) {
            shapes.addFacingCamera(position, QRectF(from, low, to - from, high - low), Shape::Fill,
                                   engine::tint(colour, alpha));
        };
        constexpr double kHalfWidth = 21;
        // Without a rank the bar runs from -21 to 21, with one from -15 to 21. At half the troops
        // it then ends at 3, halfway between -15 and 21.
        const double left = shown.rankPicture ? -kHalfWidth + 6 : -kHalfWidth;  // leaves room for the rank
        bar(left - 1.5, kHalfWidth + 1.5, -4.5, 4.5, ui::kDusk, 0.85);
        using enum CharacterLook::Band;
        const bool isOnOurSide = shown.look.band == Mine || shown.look.band == Friend;
        // A legion's health is that of its fort. If none is left, the legion is dead and its soldiers don't count.
        // Barbarians have no fort: their health is that of the soldiers.
        if (shown.look.health > 0)
            bar(left, std::lerp(left, kHalfWidth, shown.look.troops), -3, 3, isOnOurSide ? "#54f034" : "#c83c2d", 1);
        // The fort's bar appears only when the fort is damaged, just under that of the soldiers. A
        // fort at 0 shows the dark background alone, as does the soldiers' bar above it.
        const bool hasDamagedFort = shown.look.band != Barbarian && shown.look.health < 1;
        if (hasDamagedFort) {
            bar(left - 1.5, kHalfWidth + 1.5, -9.5, -4.5, ui::kDusk, 0.85);
            bar(left, std::lerp(left, kHalfWidth, shown.look.health), -8, -5, QColor("#f2c14e"), 1);
        }
        if (!shown.rankPicture) continue;
        // The disc is 18 wide and starts at left - 15, so its middle is at left - 6, where the
        // picture goes. With left = -15 that is -21.
        shapes.addFacingCamera(position, QRectF(left - 15, -9, 18, 18), Shape::Disc, engine::tint(ui::kDusk, 0.95));
        engine::addPicture(pictures, *shown.rankPicture, QVector3D(shown.feet + kBanner + QPointF(left - 6, 0)),
                           engine::kUntinted, /*scale=*/0.42);
    }
    m_map.update();
}

void CityFigures::drawFlames(const Shown& shown)
{
    m_hasFlames = true;
    constexpr int kTongues = 7;
    for (int i = 0; i < kTongues; ++i) {
        // Each tongue has its own speed and start, so they don't rise in step: the first turns 1.1
        // cycles a second, the last 1.88. As age goes from 0 to 1, a tongue climbs from -6 to 24
        // above the feet, shrinks, draws towards the middle and fades out.
        const double age = engine::shareOfCycle(m_time * (1.1 + 0.13 * i) + i * 0.37);
        const double size = (9 - 7 * age) * (1 + 0.3 * (i % 2));
        const double aside = 7 * (i - kTongues / 2) * (1 - 0.5 * age);
        const QVector3D position(shown.feet + QPointF(aside, -6 + 30 * age));
        m_map.bannerShapes().addFacingCamera(position, size, Shape::Puff,
                                             engine::tint(age < 0.4 ? "#ffd66e" : "#f0601e", 0.9 * (1 - age), 0.6));
    }
}
