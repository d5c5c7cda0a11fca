/*
 * Shows a city as a stack of layers and sprite scenes and answers what lies under a pixel.
 * showCity() lets m_tiles work out which tiles changed; showTile() rebuilds the sprites of each
 * from its record, and colour() then applies tints, greying and hiding. After that updateLife()
 * reads the finished sprites to place smoke, lights and walkers, which the frame signal moves on.
 * Camera methods steer towards a wanted pose, and followZoom() hides details when the camera is
 * far away.
 */
#include "screens/city/map/CityMapView.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "client/city/BuildingOverlays.h"
#include "engine/AssetFile.h"
#include "engine/map/Ground.h"
#include "engine/map/MapKeys.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/ServiceLayers.h"
#include "model/layer/Directions.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"
#include "screens/city/map/MapGround.h"
#include "screens/city/map/Scenery.h"
#include "ui/Colours.h"
#include "ui/Text.h"

#include <algorithm>
#include <cmath>

using engine::Corner;
using engine::Shape;
using ShardLayout::kMapWidth;

namespace {

const QColor kGreyOut("#b4b4b4");

/// A sprite's subject is what a tap on it means: a tile, numbered from 1. Taps go through sprites with subject 0.
IPoint tileOfSubject(quint64 subject) { return tileOfIndex(int(subject - 1)); }
quint64 subjectOf(IPoint tile) { return tileIndexOf(tile) + 1; }

/// Returns the offset of a building's signs from the lower corner of its tile. They stand over the middle of its
/// ground.
QPointF signOffset(const TileSpriteData& record)
{
    // The offset is measured from the lower corner of the building's tile, with y upwards: for a
    // single tile it is (0, half a tile), the middle of its ground.
    const QPointF middle((record.xWidth - 1) * kTileWidth / 2.0, (record.yWidth / 2 + 0.5) * kTileHeight);
    // A circus covers two squares in a row.
    const bool isLong = record.mapGraphicCollectionData.spriteName.starts_with("circus");
    return isLong ? middle + QPointF(128, -48) : middle;
}

/// Returns the name of the texture for the ground of a city, a town or barbarian land.
const char* meadowOf(int64_t shardID)
{
    if (ShardIdentifier::isPlayerShard(shardID)) return "meadow_city";
    return ShardIdentifier::isResourceShard(shardID) ? "meadow_village" : "meadow_barbarian";
}

// Units of the map that fit into the view's width when the camera is nearest and farthest
constexpr double kNarrowestView = 1024 / 0.6;
constexpr double kWidestView = 1920 / 0.17;
constexpr double kLeastZoom = 0.001;  // added to the farthest zoom, which is close to 0 for a very narrow view
constexpr double kCloseUp = 0.95;     // zoom at which a place is shown, as a part of the nearest zoom
constexpr double kZoomStep = 1.3;
// Frames a second
constexpr double kCraneSpeed = 6;
constexpr double kClothSpeed = 8;

}

IPoint tileOf(QPointF world)
{
    const double right = world.x() / kTileWidth;
    const double down = -world.y() / kTileHeight;
    // Rounding up assigns to a tile the ground above its lower corner. A point one tile width to
    // the right and 1.5 tile heights down has right + down = 2.5 and down - right = 0.5, which
    // gives tile (3, 1).
    return {int(std::ceil(right + down)), int(std::ceil(down - right))};
}

CityMapView::CityMapView(QQuickItem* parent) : MapCanvas(parent), m_views(ShardLayout::kNumTiles)
{
    // Comes first, as layers made below take their textures from the sheets.
    m_sheets.load(engine::SpriteSheets::indexFile("city"));
    // The layer starts with an empty texture, so that showMeadow() has an object to write into.
    m_meadow = &addLayer(listOf(std::make_shared<engine::Texture>()));
    layMeadow(*m_meadow);
    showMeadow("meadow_city");
    m_ground = &addScene(m_sheets);
    m_glints = &addLayer();
    m_ownGround = &addLayer();
    m_ownGround->opacity = 0;
    m_shapes = &addLayer();
    m_marks = &addScene(m_sheets);
    m_things = &addScene(m_sheets);
    m_air = &addLayer();
    layHaze(addLayer());
    m_bannerShapes = &addLayer();
    m_bannerPictures = &addLayer(m_sheets.textures());
    m_signs = &addScene(m_sheets);
    engine::Numerals numerals(QFont(ui::kWrittenFont, ui::kAnySize, QFont::Bold));
    engine::MapLayer& discs = addLayer();
    engine::MapLayer& goods = addLayer(m_sheets.textures());
    // Takes the numerals' textures before the numerals themselves are moved into m_bubbles.
    engine::MapLayer& amounts = addLayer(numerals.textures());
    m_bubbles = std::make_unique<CommodityIcons>(CommodityIcons::Layers{discs, goods, amounts}, std::move(numerals),
                                                 [this](const auto& sprite) { return picture(sprite); });
    m_placementArrows = &addLayer();
    // Needs the scenes, the banner layers and m_bubbles, so it can't run before they all exist.
    // The same goes for followZoom(), which is connected after this.
    showGroups();
    setLimits();
    // Enough for walkers and smoke, and saves power: a city may be on show for hours.
    pace = 80ms;
    connect(this, &MapCanvas::cameraMoved, this, &CityMapView::followZoom);
    connect(this, &QQuickItem::widthChanged, this, &CityMapView::setLimits);
    auto* keys = new engine::MapKeys(*this);
    keys->zoomLevels = [this] {
        // Based on the wanted zoom, not the present one, so that key presses during a glide add
        // up: from 0.5 the levels are 0.65 and about 0.38.
        const double zoom = camera().wanted().zoom;
        return std::vector{zoom * kZoomStep, zoom / kZoomStep};
    };
    connect(this, &MapCanvas::frame, this, [this](double seconds) {
        m_life.advance(seconds, camera().visiblePlane(), *m_air, *m_glints);
        m_bubbles->advance(seconds, camera().visiblePlane());
        m_workers.advance(seconds);
        m_walkers.advance(seconds);
    });
}

CityMapView::~CityMapView()
{
    ending();
    // Drops sprites and life here, while the scenes and the other members still exist.
    clear();
}

engine::PicturePtr CityMapView::picture(const SpriteCollectionStringData& sprite)
{
    return m_sheets.find(ui::Text(nameOf(sprite.collection)), ui::Text(sprite.spriteName));
}

// Nothing here keeps the mark; whoever calls has to hold the sprite.
engine::Sprite CityMapView::markTile(IPoint tile, const SpriteCollectionStringData& sprite, QColor colour, float depth)
{
    engine::Sprite mark = m_marks->add(picture(sprite), worldOf(tile), depth);
    mark.setTint(colour);
    return mark;
}

engine::Sprite CityMapView::fillTile(IPoint tile, QColor colour)
{
    // Depth 1 is behind the 0 of markGround(), so an outline stays visible on a filled tile.
    return markTile(tile, {SpriteCollection::Terrain, "playerRegionGridFilled"}, colour, 1);
}

std::vector<engine::Sprite> CityMapView::markRange(const ServiceRange& range)
{
    std::vector<engine::Sprite> marks;
    for (const IPoint tile : range.inRangeTiles) marks.push_back(fillTile(tile, kInRange));
    for (const IPoint tile : range.outOfRangeTiles) marks.push_back(fillTile(tile, kOutOfRange));
    return marks;
}

engine::Sprite CityMapView::markGround(IPoint tile, bool isWhite)
{
    const QColor colour = isWhite ? QColor(255, 255, 255, 191) : QColor(255, 0, 0, 191);
    return markTile(tile, {SpriteCollection::Terrain, "playerRegionGridThinner"}, colour, 0);
}

// ---- Tiles

void CityMapView::showCity(const Shard& shard, const CityViewer& viewer, int64_t gameTick)
{
    // The tints, hidden buildings and walkers belong to the former city, whose building IDs mean
    // nothing in this one.
    const bool isOtherCity = setIfDifferent(m_shardID, shard.ShardID);
    if (isOtherCity) {
        m_tints.clear();
        m_hiddenBuildings.clear();
        m_walkers.RemoveAllWalkers();
        m_scenery = layScenery(*this, shard);
        showMeadow(meadowOf(shard.ShardID));
    }
    const bool isTown = ShardIdentifier::isResourceShard(shard.ShardID);
    // setIfDifferent() has to stand on the left: behind a true isOtherCity it would be skipped,
    // and m_owner would keep the former player.
    if (setIfDifferent(m_owner, viewer.player) || isOtherCity)
        layOwnGround(*m_ownGround, [&](IPoint tile) {
            // Tested first, so that the owner and the zone are only looked up for tiles on the
            // map.
            if (!Shard::isOnMap(tile)) return false;
            if (!isTown) return viewer.is(shard.getOwnerDataXY(tile));
            // In a town, players may build in every area, not only in one of their own.
            return shard.getZone(tile) != 0;
        });
    const auto changed = m_tiles.generateTileMap(shard, viewer, gameTick);
    showTiles(changed);
    // Runs after showTiles(), because it reads the new sprites. Another city needs it even when no
    // tile differs.
    if (isOtherCity || !changed.empty()) updateLife(shard);
}

void CityMapView::showMeadow(const std::string& texture)
{
    if (!setIfDifferent(m_meadowTexture, texture)) return;
    engine::Texture& shown = *m_meadow->textures->front();
    // Read before the assignment, which replaces the whole texture with its edition. The object
    // itself stays, as the layer holds it.
    const int nextEdition = shown.edition + 1;  // makes the canvas load the new file
    shown = *engine::loadRepeatingTexture(engine::assetFile("sprites/Ground/" + texture + ".png"))->front();
    shown.edition = nextEdition;
}

void CityMapView::showChange(const Shard& shard, const CityViewer& viewer, int64_t gameTick, IPoint tile, int range)
{
    // Only the tiles are redrawn. Smoke, lights and walkers keep the places that updateLife() last
    // found.
    showTiles(m_tiles.regeneratePartialTileMap(shard, viewer, gameTick, tile, range));
}

void CityMapView::clear()
{
    m_life.clear();
    m_workers.clear();
    m_walkers.RemoveAllWalkers();
    m_scenery.clear();
    m_tints.clear();
    m_hiddenBuildings.clear();
    m_bubbles->clear();
    m_sites.clear();
    for (TileView& view : m_views) view = {};
    m_tiles = {};
    // No city is shown now: the next showCity() treats any valid city as another one, and
    // setLimits() centres the camera instead of keeping its pose.
    m_shardID = -1;
}

void CityMapView::showTiles(const std::vector<IPoint>& changed)
{
    for (const IPoint tile : changed) showTile(tile);
}

void CityMapView::showTile(IPoint tile)
{
    const TileSpriteData& record = this->tile(tile);
    TileView& view = m_views[tileIndexOf(tile)];
    // Whatever the tile showed is dropped first, so the method can run any number of times, and an
    // empty record leaves a bare tile. The site is erased for the same reason, or a building under
    // construction would be listed twice.
    view = {};
    std::erase(m_sites, tile);
    // Before the return for empty records, so that the bubbles learn of these too.
    m_bubbles->show(tile, bubblePlace(tile), record);
    m_workers.remove(tile);
    if (!record.isShown()) return;
    if (record.completionTime > 0) m_sites.push_back(tile);

    const QPointF corner = worldOf(tile);
    // What stands lower on the screen has a smaller y and so covers what is behind it.
    const auto depth = float(corner.y());
    const engine::PicturePtr main = picture(record.mapGraphicCollectionData);
    const bool isBridge = record.isABridge();
    // One less than other ground puts a bridge over the river's bank and whatever else lies flat
    // there.
    const float groundDepth = isBridge ? kGroundDepth - 1 : kGroundDepth;
    if (main->isFlat || isBridge) view.main = m_ground->add(main, corner, groundDepth, subjectOf(tile));
    else view.main = m_things->add(main, corner, depth, subjectOf(tile));
    if (record.isAScrub) {
        view.main.setGroup(kScrub);
        // Needed here as well, since followZoom() only changes the scrub when the zoom crosses the
        // fading point.
        view.main.setAlpha(scrubAlpha());
    }
    addMovingCloth(*main, corner, depth - 1, view);
    // Any overlay, such as a fire or a missing permit, means that nobody works. The worker stands
    // at the picture's AnimPoint, 5 closer than the building.
    const bool isAtWork = !record.animation.empty() && record.overlayStatus == BuildingOverlayType::None;
    if (isAtWork && main->points.contains("AnimPoint"))
        m_workers.add(tile, record.animation, corner + main->points["AnimPoint"], depth - 5, *m_things);

    for (const SpritePiece& piece : record.pieces) {
        QPointF position = corner + QPointF(piece.x, piece.y);
        const QString pointName = piece.point;
        if (!pointName.isEmpty()) {
            // A piece tied to a point that this picture lacks has no place and is left out.
            if (!main->points.contains(pointName)) continue;
            position += main->points[pointName];
        }
        const engine::PicturePtr picture = this->picture(piece.sprite);
        engine::MapScene& scene = picture->isFlat ? *m_ground : *m_things;
        // What keeps its colour goes with the signs: colour() doesn't tint it with the building,
        // and it has no subject, so taps reach what is behind.
        auto& sprites = piece.keepsColour ? view.signs : view.pieces;
        sprites.push_back(scene.add(picture, position, picture->isFlat ? kUnderBridges : depth + piece.depth,
                                    piece.keepsColour ? 0 : subjectOf(tile)));
        if (piece.scale != 1) sprites.back().setScale(piece.scale);
        if (piece.sprite.collection == SpriteCollection::ForumRankPillar && record.isCurrentPlayersBuilding)
            sprites.back().setGroup(kOwnPillar);
        if (piece.sprite.collection == SpriteCollection::DockCrane) {
            // A frame is called "dock_crane_0012", or "dock_crane_box_0012" with a load. The search text ends
            // with the first 0, as "dock_crane_" alone would find both kinds.
            const auto& swing = m_workers.frames("DockCrane", picture->name.chopped(3));
            // The name has to end with four digits: "0012" gives 12, so the crane starts with the
            // frame that its own picture shows.
            const int firstFrame = picture->name.last(4).toInt();
            sprites.back().play(swing, kCraneSpeed, firstFrame);
        }
        addMovingCloth(*picture, position, depth + piece.depth - 1, view);
    }
    addSigns(tile, record, view);
    // Comes last, as it paints the pieces and signs added above. It also hides a hidden building
    // again after a redraw.
    colour(tile);
}

/// Adds moving cloth over the cloth that is part of a building's picture.
void CityMapView::addMovingCloth(const engine::Picture& picture, QPointF corner, float depth, TileView& view)
{
    for (auto point = picture.points.begin(); point != picture.points.end(); ++point) {
        if (!point.key().startsWith("Banner_")) continue;  // such as Banner_crimson2, the second crimson banner
        // Banner_crimson2 loses its last character and becomes "Banner_crimson_", so both crimson
        // banners share their frames. This allows for one digit only.
        const auto& frames = m_workers.frames("Idle", point.key().chopped(1) + '_');
        if (frames.empty()) continue;
        view.pieces.push_back(m_things->add(frames.front(), corner + *point, depth));
        // A corner at (320, -640) and a point at x = 16 give 304 / 16 = 19. It depends on the
        // place alone, so a redrawn banner starts with the same frame.
        const double firstFrame = std::abs(corner.x() + corner.y() + point->x()) / 16;  // neighbours differ
        view.pieces.back().play(frames, kClothSpeed, firstFrame);
    }
}

void CityMapView::addSigns(IPoint tile, const TileSpriteData& record, TileView& view)
{
    const QPointF position = worldOf(tile) + signOffset(record);
    const auto sign = [&](SpriteCollectionStringData sprite, QPointF offset, double scale, Group group, float depth) {
        if (!sprite.isShown()) return;
        view.signs.push_back(m_signs->add(picture(sprite), position + offset, float(position.y()) + depth,
                                          group == kStates ? subjectOf(tile) : 0));  // taps go through ranks
        view.signs.back().setScale(scale);
        view.signs.back().setGroup(group);
    };
    using enum SpriteCollection;
    // The rank is at the middle of the ground. A state's sign is 30 higher and 1 closer, so it
    // covers the rank where they overlap.
    if (record.buildingRank > 0) sign({Icons, levelSign(record.buildingRank)}, {0, 0}, 0.55, kRanks, 0);

    const auto stateSign = [&](const char* icon) { sign({Icons, icon}, {0, 30}, 0.7, kStates, -1); };
    switch (record.overlayStatus) {
    case BuildingOverlayType::None: break;
    case BuildingOverlayType::Worker:  // no work permit; goods left there have their bubble in the sign's place
        if (record.commodityValue < 1) stateSign("RedPermitIcon");
        break;
    case BuildingOverlayType::Fire: stateSign("RedFireIcon"); break;
    case BuildingOverlayType::Disabled: stateSign("RedSleepIcon"); break;
    case BuildingOverlayType::NeedsRoad: stateSign("RedRoadIcon"); break;
    default: break;  // missing goods are shown by a bubble
    }
}

void CityMapView::colour(IPoint tile)
{
    const TileSpriteData& record = this->tile(tile);
    TileView& view = m_views[tileIndexOf(tile)];
    if (!view.main) return;
    // Later rules replace earlier ones: red or white, then grey for others' buildings, then a tint
    // from m_tints, and hiding above all. If a building is in m_tints twice, its last tint counts.
    QColor colour = record.isTintedRed ? QColor(Qt::red) : QColor(Qt::white);
    if (record.buildingID > 0 && !record.isCurrentPlayersBuilding && m_greyOthers) colour = kGreyOut;
    for (const auto& [building, tint] : m_tints)
        if (building == record.buildingID && building > 0) colour = tint;
    if (isBuildingHidden(record.buildingID)) colour = Qt::transparent;
    const auto paint = [&](engine::Sprite& sprite) {
        // Scrub gets no tint here; its transparency comes from scrubAlpha().
        if (!record.isAScrub) sprite.setTint(colour);
        sprite.setGrey(record.shouldBeGrayscale);
    };
    paint(view.main);
    for (engine::Sprite& piece : view.pieces) paint(piece);

    if (record.buildingID < 1) return;
    const bool isHidden = colour.alpha() == 0;
    for (engine::Sprite& sign : view.signs) {
        // White comes before the fading, so a pillar that is no longer faded gets its full look
        // back.
        sign.setTint(isHidden ? Qt::transparent : Qt::white);
        constexpr double kFaded = 0.25;
        if (!isHidden && m_isPillarFaded && sign.look().group == kOwnPillar) sign.setAlpha(kFaded);
    }
    m_bubbles->hide(tile, isHidden);
}

/// Finds the places of smoke, stone circles and water, and the roads for walkers.
void CityMapView::updateLife(const Shard& shard)
{
    StreetLife::Places places;
    for (const auto [x, y] : allTiles()) {
        // Water is collected before the test below, which skips tiles without a building.
        if (shard.tile(x, y).type() == logicType::River) places.water.push_back({x, y});
        const TileSpriteData& record = this->tile({x, y});
        const engine::Sprite& main = m_views[tileIndexOf({x, y})].main;
        if (!main || record.buildingID == 0) continue;
        const engine::Picture& picture = *main.look().picture;
        const std::string& name = record.mapGraphicCollectionData.spriteName;
        // The only piece of a stone circle is its glow, which shows that it is active.
        if (name.starts_with("StandingStone") && !record.pieces.empty()) {
            constexpr QPointF kMiddleOfCircle(160, 36);
            const bool isGreater = name.ends_with('1');  // the lesser circle's picture ends with 2
            const int lightsPerSecond = isGreater ? 8 : 4;
            places.stoneCircles.push_back({worldOf(x, y) + kMiddleOfCircle, lightsPerSecond});
        }
        const bool hasHearth = name.ends_with("baker") || name.ends_with("pots") || name.ends_with("utensil") ||
                               name.ends_with("cake") || name.ends_with("tableware") || name.starts_with("barbarian");
        // A burning building smokes strongest, 1.6, at its SmokePoint. Without that point it
        // smokes only if it has a hearth, at the chimney and with 1.3; a hearth in normal use has
        // 1.0.
        if (record.isBurning && picture.points.contains("SmokePoint"))
            places.hearths.push_back({.middle = worldOf(x, y) + picture.points["SmokePoint"], .strength = 1.6f});
        else if (hasHearth) {
            // Estimated from the picture's box: a little right of the middle and 8 below its upper
            // edge. With y upwards, bottom() is the upper edge.
            const QPointF chimney(picture.box.center().x() + 6, picture.box.bottom() - 8);
            places.hearths.push_back({.middle = worldOf(x, y) + chimney, .strength = record.isBurning ? 1.3f : 1.0f});
        }
    }
    m_life.setPlaces(std::move(places));
    m_walkers.readCity(shard, *m_things);
}

// ---- The camera

void CityMapView::setLimits()
{
    engine::MapCamera& camera = moveCamera();
    const double viewWidth = std::max(1.0, width());
    // Has to be worked out before camera.nearest is replaced. When a window grows from 1024 to
    // 1280, nearest goes from 0.6 to 0.75 and growth is 1.25, so a zoom of 0.3 becomes 0.375,
    // again half of the nearest.
    const double growth = viewWidth / kNarrowestView / camera.nearest;
    engine::Pose pose = camera.wanted();
    camera.nearest = viewWidth / kNarrowestView;
    camera.farthest = viewWidth / kWidestView + kLeastZoom;
    camera.holdsEdges = true;
    camera.bounds = QRectF(QPointF(-5536, -5664), QPointF(5536, 512));  // the map's corners and a margin
    camera.diamond = QRectF(-kMapWidth * kTileWidth / 2, kTileHeight - kMapWidth * kTileHeight, kMapWidth * kTileWidth,
                            kMapWidth * kTileHeight);
    if (m_shardID == -1) return CenterCameraToTilemap();
    // A larger window shows the same area, enlarged. While a window changes its mode, it can be small for a moment.
    pose.zoom *= growth;
    camera.setScreen(size(), dotsPerPixel());  // before the pose that it limits
    camera.jumpTo(pose);
}

void CityMapView::CenterCameraToMapXY(IPoint tile)
{
    engine::MapCamera& camera = moveCamera();
    camera.glideTo({worldOf(tile), camera.nearest * kCloseUp});
}

void CityMapView::makeRoomAround(QPointF world, const QRectF& ring)
{
    engine::MapCamera& camera = moveCamera();
    const QRectF room = roomForMiddleOf(ring);
    const QPointF position = camera.toScreen(world);
    // std::clamp needs a lower limit that isn't above the upper one. If the ring is larger than
    // the view, std::max() keeps that true and the left or upper limit is used.
    const QPointF uncovered(std::clamp(position.x(), room.left(), std::max(room.left(), room.right())),
                            std::clamp(position.y(), room.top(), std::max(room.top(), room.bottom())));
    if (position == uncovered) return;
    const QPointF fromCentre = uncovered - boundingRect().center();
    engine::Pose pose = camera.pose();
    // The camera stays within its bounds: near an edge it has to be closer to show the point there.
    while (true) {
        // Places the point where it is uncovered. If that is 100 pixels right of the centre and 50
        // below it, at zoom 0.5 the camera aims 200 units left of the point and 100 above it.
        pose.target = world - QPointF(fromCentre.x(), -fromCentre.y()) / pose.zoom;
        camera.glideTo(pose);
        // wanted() is what the camera's limits left of the request. If it is off by a unit or
        // more, the zoom grows by a quarter, such as 0.4, 0.5, 0.625, 0.78; at or above the
        // nearest zoom the loop ends in any case.
        const bool isReached = (camera.wanted().target - pose.target).manhattanLength() < 1;
        if (isReached || pose.zoom >= camera.nearest) return;
        pose.zoom *= 1.25;
    }
}

void CityMapView::keepAbove(QPointF world, double partOfHeight)
{
    const double pixelsBelow = camera().toScreen(world).y() - partOfHeight * height();
    if (pixelsBelow <= 0) return;
    const engine::Pose before = camera().pose();
    engine::Pose pose = before;
    // A point 50 pixels too low at zoom 0.5 moves the target 100 units down, which lifts the point
    // by 50 pixels on the screen.
    pose.target.ry() -= pixelsBelow / pose.zoom;
    moveCamera().glideTo(pose);
    // Stores the pose that the camera accepted, not the one requested, since goBack() compares it
    // with wanted().
    m_lifted = {.from = before, .to = camera().wanted()};
}

void CityMapView::undoKeepAbove()
{
    if (m_lifted) goBack(*m_lifted);
    m_lifted.reset();
}

void CityMapView::goBack(const Detour& detour)
{
    // If the camera has been sent elsewhere since, it stays there.
    if (camera().wanted() == detour.to) moveCamera().glideTo(detour.from);
}

void CityMapView::CenterCameraToBuilding(const Building& building) { CenterCameraToMapXY(anchorOf(building)); }

void CityMapView::CenterCameraToTilemap()
{
    engine::MapCamera& camera = moveCamera();
    camera.jumpTo({worldOf(kMiddleOfMap), camera.nearest * kCloseUp});
}

void CityMapView::skipGlide() { moveCamera().jumpTo(camera().wanted()); }

/// Far away, scrub fades first; farther still, scrub and all signs are hidden.
void CityMapView::followZoom()
{
    const double zoom = camera().pose().zoom;
    // With a nearest zoom of 0.75 the scrub fades from 0.225 and is hidden from about 0.158.
    // Sprites are touched only when one of these points is crossed, not on each move of the
    // camera.
    const double fadePoint = camera().nearest * 0.3;
    const double hidePoint = camera().nearest * 0.21;
    m_bubbles->followZoom(zoom);
    if (setIfDifferent(m_scrubFaded, zoom <= fadePoint))
        for (TileView& view : m_views)
            if (view.main && view.main.look().group == kScrub) view.main.setAlpha(scrubAlpha());
    if (setIfDifferent(m_isFarAway, zoom <= hidePoint)) showGroups();
}

void CityMapView::showGroups()
{
    // Distance and cinematic mode both hide signs, bubbles and banners, whatever the switches say.
    // Scrub depends on the distance alone, so a cinematic view keeps it.
    const bool shows = !m_isFarAway && !m_isCinematic;
    m_things->setGroupVisible(kScrub, !m_isFarAway);
    m_signs->setGroupVisible(kStates, shows && m_showsStates);
    m_signs->setGroupVisible(kRanks, shows && m_showsRanks);
    m_bubbles->setVisible(shows && m_showsCommodities);
    m_bannerShapes->opacity = m_bannerPictures->opacity = shows;
    update();
}

void CityMapView::ShouldShowOverlaysAndCommodityCircles(bool shouldShow, bool shouldShowBuildingRank)
{
    m_showsStates = m_showsCommodities = shouldShow;
    m_showsRanks = shouldShowBuildingRank;
    showGroups();
}

void CityMapView::SetCinematicModeOn(bool isOn)
{
    m_isCinematic = isOn;
    showGroups();
}

void CityMapView::fadeOwnPillar(bool isFaded)
{
    if (setIfDifferent(m_isPillarFaded, isFaded)) colourBuildings();
}

// ---- Hit tests

std::vector<IPoint> CityMapView::hits(QPointF pixel)
{
    std::vector<IPoint> found;
    // Goes before everything else in the result, followed by signs, standing things and the
    // ground. A building hit by both its sign and its picture is listed once, at its first place.
    const IPoint tileWithMissingGoods = nearestBubble(pixel, /*ofMissingGoods=*/true);
    if (tileWithMissingGoods.isTile()) found.push_back(tileWithMissingGoods);
    using enum engine::MapScene::By;
    for (engine::MapScene* scene : {m_signs, m_things, m_ground})
        for (const quint64 subject : scene->pick(camera(), pixel, scene == m_ground ? Ground : Pixel))
            addOnce(found, tileOfSubject(subject));
    return found;
}

bool CityMapView::isHidden(IPoint northWest, int size)
{
    // Only the middle of the ground is tested, so a building counts as visible even if its edges
    // are covered.
    const QPointF middle = middleOfGround(northWest, size);
    return std::ranges::any_of(m_things->pick(camera(), camera().toScreen(middle)), [&](quint64 subject) {
        // Trees on the building's own ground will be cut.
        return !TileRect(northWest, size).contains(tileOfSubject(subject));
    });
}

IPoint CityMapView::bubbleAt(QPointF pixel) const { return nearestBubble(pixel, /*ofMissingGoods=*/false); }

IPoint CityMapView::nearestBubble(QPointF pixel, bool ofMissingGoods) const
{
    const std::vector<CommodityIcons::Place> places = m_bubbles->places(ofMissingGoods);
    const auto* nearest = findNearest(places, bubbleReach(), [&](const CommodityIcons::Place& place) {
        // Measured in pixels, as is bubbleReach(), which multiplies the bubble's radius by the
        // zoom. Without a bubble in reach the result is minusOne(), which isn't a tile.
        return engine::lengthOf(camera().toScreen(place.middle) - pixel);
    });
    return nearest ? nearest->tile : IPoint::minusOne();
}

double CityMapView::bubbleReach() const { return m_bubbles->radius() * camera().pose().zoom; }

bool CityMapView::hasBubbleJustVanished(QPointF pixel) const
{
    return std::ranges::any_of(m_bubbles->vanishedPlaces(), [&](QPointF middle) {
        return engine::lengthOf(camera().toScreen(middle) - pixel) <= bubbleReach();
    });
}

QPointF CityMapView::bubblePlace(IPoint tile) const
{
    const TileSpriteData& record = this->tile(tile);
    // Small buildings are low, and a higher bubble would cover what lies behind.
    const double height = record.xWidth > 2 ? 34 : 18;
    return worldOf(tile) + signOffset(record) + QPointF(0, height);
}

// ---- Colours during a placement

void CityMapView::GreyOutOtherPlayersBuildings()
{
    if (m_greyOthers) return;
    m_greyOthers = true;
    showOwnGround(true);
    colourBuildings();
}

void CityMapView::RevertGreyedOutBuildings()
{
    m_greyOthers = false;
    showOwnGround(false);
    // Tints last no longer than a placement. There is no early return here, so they go even if
    // nothing was greyed out.
    m_tints.clear();
    colourBuildings();
}

void CityMapView::showOwnGround(bool isShown)
{
    m_ownGround->opacity = isShown;
    update();
}

void CityMapView::tintBuildings(std::vector<std::pair<int, QColor>> tints)
{
    // The new list replaces the old one as a whole, so an empty list removes all tints. An equal
    // list costs no pass over the map.
    if (setIfDifferent(m_tints, std::move(tints))) colourBuildings();
}

void CityMapView::hideBuilding(int buildingID, bool isHidden)
{
    // Only the ID is remembered, so the building stays hidden when its tiles are redrawn, until it
    // is shown again or another city comes.
    if (isHidden) m_hiddenBuildings.insert(buildingID);
    else m_hiddenBuildings.erase(buildingID);
    colourBuildings();
}

void CityMapView::colourBuildings()
{
    for (const IPoint tile : allTiles()) colour(tile);
}
