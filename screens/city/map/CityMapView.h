#pragma once

#include "client/city/TileMapManager.h"
#include "engine/map/MapCanvas.h"
#include "screens/city/map/BuildingWorkers.h"
#include "screens/city/map/CommodityIcons.h"
#include "screens/city/map/StreetLife.h"
#include "screens/city/map/WalkerManager.h"

#include <array>
#include <functional>
#include <optional>
#include <set>
#include <vector>

class Building;
struct ServiceRange;

using engine::kTileHeight;
using engine::kTileWidth;
/// Returns the lower corner of a tile on the map.
inline QPointF worldOf(double x, double y) { return {kTileWidth / 2 * (x - y), -kTileHeight / 2 * (x + y)}; }
inline QPointF worldOf(IPoint tile) { return worldOf(tile.x, tile.y); }
/// Returns the middle of a building's ground on the map. The ground's upper corner is worldOf(x - 1, y - 1).
inline QPointF middleOfGround(IPoint northWest, int size = 1)
{
    return worldOf(northWest.x - 1 + size / 2.0, northWest.y - 1 + size / 2.0);
}
/// Returns the tile at a point of the map; it may lie outside the map.
IPoint tileOf(QPointF world);

/// Draws a city: land, water, buildings and the people who walk there. TileMapManager decides what a tile shows; only
/// changed tiles are updated. Needs no `Client`, so that a test can show a city by itself.
class CityMapView : public engine::MapCanvas {
    Q_OBJECT

public:
    explicit CityMapView(QQuickItem* parent = nullptr);
    ~CityMapView() override;

    /// Called after an update and when the player enters another city.
    void showCity(const Shard& shard, const CityViewer& viewer, int64_t gameTick);
    /// Called after an action of the player: updates only the tiles less than `range` away.
    void showChange(const Shard& shard, const CityViewer& viewer, int64_t gameTick, IPoint tile, int range);
    void clear();

    /// Tiles with a building under construction.
    const std::vector<IPoint>& buildingSites() const { return m_sites; }

    const TileSpriteData& tile(IPoint tile) const { return m_tiles.getTileElement(tile); }

    /// The area that a ring of actions and its title cover, relative to the ring's middle, in units of the canvas.
    static constexpr QRectF kUsualRing{-213, -213, 426, 460};

    // The camera
    void CenterCameraToMapXY(IPoint tile);
    void CenterCameraToBuilding(const Building& building);
    void CenterCameraToTilemap();  // without a glide
    void skipGlide();              // ends the camera's movement at its goal, for a map that has just opened
    /// A camera move that made room for a panel or ring.
    struct Detour {
        engine::Pose from;
        engine::Pose to;
    };
    /// Undoes the move, unless the player has moved the camera since.
    void goBack(const Detour& detour);
    /// Moves the camera as little as needed to show a ring of actions around a point.
    void makeRoomAround(QPointF world, const QRectF& ring = kUsualRing);
    /// Returns where a ring's middle can be, in pixels, so that no panel covers the ring. `ring` is relative to its
    /// middle, like kUsualRing. CityMap replaces this function; the default is for a map without panels.
    std::function<QRectF(const QRectF& ring)> roomForMiddleOf = [this](const QRectF&) { return boundingRect(); };
    /// Moves the map up until a panel at the bottom doesn't cover a point. `partOfHeight`: the part of the view's
    /// height above the panel.
    void keepAbove(QPointF world, double partOfHeight);
    void undoKeepAbove();

    /// Called before the map is destroyed. Sprites that other classes keep on it must be removed here.
    std::function<void()> ending = [] {};

    /// Returns the tiles whose pictures are at this pixel, from front to back.
    std::vector<IPoint> hits(QPointF pixel);
    /// Returns the tile of the ground at this pixel. It may be outside of the map.
    IPoint tileAt(QPointF pixel) const { return tileOf(camera().toGround(pixel)); }
    /// Returns whether something in front covers the middle of this ground.
    bool isHidden(IPoint northWest, int size);
    /// Returns the tile whose bubble is at this pixel; (-1, -1) = none.
    IPoint bubbleAt(QPointF pixel) const;
    bool hasBubbleJustVanished(QPointF pixel) const;
    /// Returns the middle of a tile's bubble on the map.
    QPointF bubblePlace(IPoint tile) const;
    QPointF bubblePixel(IPoint tile) const { return camera().toScreen(bubblePlace(tile)); }
    double bubbleReach() const;  // radius of the bubbles, in pixels
    CommodityIcons& bubbles() { return *m_bubbles; }
    StreetLife& life() { return m_life; }
    /// Returns whether the camera is so far away that signs are hidden and buildings are too small to be tapped.
    bool isFarAway() const { return m_isFarAway; }

    // Chooses the signs over buildings. Cinematic mode hides all of them.
    void ShouldShowOverlaysAndCommodityCircles(bool shouldShow, bool shouldShowBuildingRank);
    void SetCinematicModeOn(bool isOn);
    /// Lets what is behind the pillar of the player's forum show through.
    void fadeOwnPillar(bool isFaded);

    // For placements
    void GreyOutOtherPlayersBuildings();
    void RevertGreyedOutBuildings();
    void showOwnGround(bool isShown);
    /// Tints buildings, given by their IDs, and removes all earlier tints.
    void tintBuildings(std::vector<std::pair<int, QColor>> tints);
    /// Hides a building, whatever its tint.
    void hideBuilding(int buildingID, bool isHidden = true);
    bool isBuildingHidden(int buildingID) const { return m_hiddenBuildings.contains(buildingID); }

    // For sprites that other classes add to the map
    engine::PicturePtr picture(const SpriteCollectionStringData& sprite);
    engine::MapScene& ground() { return *m_ground; }  // roads, water and bridges
    static constexpr float kGroundDepth = 20'000;     // of flat tiles; bridges have one less, as they lie above
    static constexpr float kInFront = -100'000;       // in front of everything on the map
    static constexpr float kUnderBridges = kGroundDepth - 0.5f;
    /// Marks a tile with a flat picture, between the ground and the buildings.
    engine::Sprite markTile(IPoint tile, const SpriteCollectionStringData& sprite, QColor colour, float depth);
    engine::Sprite fillTile(IPoint tile, QColor colour);
    /// Marks the tiles that a service reaches, and those just out of its reach.
    std::vector<engine::Sprite> markRange(const ServiceRange& range);
    /// Marks the ground of a preview: white, or red for what isn't possible or will be removed.
    engine::Sprite markGround(IPoint tile, bool isWhite);
    engine::MapLayer& groundShapes() { return *m_shapes; }
    engine::MapScene& things() { return *m_things; }
    engine::MapLayer& bannerShapes() { return *m_bannerShapes; }  // for the banners of armies, above all buildings
    engine::MapLayer& bannerPictures() { return *m_bannerPictures; }
    engine::MapLayer& placementArrows() { return *m_placementArrows; }  // topmost

private:
    struct TileView {
        engine::Sprite main;
        std::vector<engine::Sprite> pieces;  // tinted like `main`
        std::vector<engine::Sprite> signs;   // keep their colour
    };
    enum Group { kScrub = 1, kStates, kRanks, kOwnPillar };  // sprites of group 0 are never hidden

    IPoint nearestBubble(QPointF pixel, bool ofMissingGoods) const;
    void showTile(IPoint tile);
    void showTiles(const std::vector<IPoint>& changed);
    void addMovingCloth(const engine::Picture& picture, QPointF corner, float depth, TileView& view);
    void showMeadow(const std::string& texture);
    void addSigns(IPoint tile, const TileSpriteData& record, TileView& view);
    void colour(IPoint tile);
    void colourBuildings();
    void setLimits();
    void followZoom();
    double scrubAlpha() const { return m_scrubFaded ? 0.5 : 1; }
    void showGroups();
    void updateLife(const Shard& shard);

    engine::SpriteSheets m_sheets;
    engine::MapLayer* m_meadow = nullptr;     // lowest layer
    std::string m_meadowTexture;              // name of its file
    engine::MapScene* m_ground = nullptr;     // roads and water
    engine::MapLayer* m_glints = nullptr;     // glints on the water
    engine::MapLayer* m_ownGround = nullptr;  // the player's ground, shown during placements
    engine::MapLayer* m_shapes = nullptr;     // circles and areas
    engine::MapScene* m_marks = nullptr;      // the grid of a placement
    engine::MapScene* m_things = nullptr;     // all that stands on the ground
    engine::MapLayer* m_air = nullptr;        // smoke, lights and sparks
    engine::MapLayer* m_bannerShapes = nullptr;
    engine::MapLayer* m_bannerPictures = nullptr;
    engine::MapScene* m_signs = nullptr;  // ranks and states of buildings
    engine::MapLayer* m_placementArrows = nullptr;
    std::unique_ptr<CommodityIcons> m_bubbles;  // goods to collect and goods that are missing

    TileMapManager m_tiles;
    std::vector<TileView> m_views;          // by tile
    std::vector<engine::Sprite> m_scenery;  // rocks and woods, and roads beyond the map
    std::vector<IPoint> m_sites;
    std::vector<std::pair<int, QColor>> m_tints;  // by building ID
    std::set<int> m_hiddenBuildings;
    int64_t m_shardID = -1;
    PlayerID m_owner = PlayerID::Nobody;  // the player whose ground m_ownGround shows
    std::optional<Detour> m_lifted;       // set by keepAbove()
    bool m_greyOthers = false;
    // Set by followZoom()
    bool m_isFarAway = false;
    bool m_scrubFaded = false;
    // Set by the panels
    bool m_showsStates = true;
    bool m_showsCommodities = true;
    bool m_showsRanks = false;
    bool m_isCinematic = false;
    bool m_isPillarFaded = false;  // the player's own
    StreetLife m_life;
    BuildingWorkers m_workers{m_sheets};
    WalkerManager m_walkers;
};
