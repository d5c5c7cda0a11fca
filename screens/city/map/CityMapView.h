#pragma once

#include "client/city/TileMapManager.h"
#include "engine/map/MapCanvas.h"
#include "screens/city/map/BuildingLife.h"
#include "screens/city/map/CommodityIcons.h"
#include "screens/city/map/StreetLife.h"
#include "screens/city/map/WalkerManager.h"

#include <array>
#include <functional>
#include <optional>
#include <vector>

class Building;

/// Pixels of a tile at zoom 1, and where its lower corner lies on the map.
constexpr int kTileWidth = 64, kTileHeight = 32;
inline QPointF worldOf(double x, double y) { return {kTileWidth / 2 * (x - y), -kTileHeight / 2 * (x + y)}; }
/// The tile under a point of the map; it may lie outside.
IPoint tileOf(QPointF world);

/// The city on the screen: land, water, buildings, and the people who walk there. It shows what TileMapManager says and
/// draws only what has changed. Knows neither client nor server.
class CityMapView : public engine::MapCanvas {
    Q_OBJECT

public:
    explicit CityMapView(QQuickItem* parent = nullptr);
    ~CityMapView() override;

    /// After an update, or when the player enters another city.
    void showCity(const Shard& shard, const CityViewer& viewer, int64_t gameTick);
    /// After a deed of the player: only the tiles less than `range` away.
    void showChange(const Shard& shard, const CityViewer& viewer, int64_t gameTick, IPoint tile, int range);
    void clear();

    /// Where something is being built.
    const std::vector<IPoint>& buildingSites() const { return m_sites; }

    const TileSpriteData& tile(IPoint tile) const { return m_tiles.getTileElement(tile.x, tile.y); }

    /// What a ring of buttons with its title takes around its middle, on the canvas.
    static constexpr QRectF kUsualRing{-213, -213, 426, 460};

    // Where the camera looks
    void CenterCameraToMapXY(int x, int y);
    void CenterCameraToBuilding(const Building& building);
    void CenterCameraToTilemap();  // at once
    void skipGlide();              // into a map that was not on show: there is no way from where he was
    void zoom(double to);
    /// From where something that needed its place has moved the view, and to where.
    struct Detour {
        engine::Pose from, to;
    };
    /// Back again, unless the player has moved on.
    void goBack(const Detour& detour);
    /// Moves as little as needed for a ring of buttons around a point to have its place.
    void makeRoomAround(QPointF world, const QRectF& ring = kUsualRing);
    /// Where the middle of such a ring may stand, in pixels.
    std::function<QRectF(const QRectF&)> roomForRings = [this](const QRectF&) { return boundingRect(); };
    /// The same for a panel that covers everything below that part of the height.
    void keepAbove(QPointF world, double part);
    /// Once the panel is gone.
    void letDown();

    /// Called before the map ends: whatever others put on it has to leave first.
    std::function<void()> ending = [] {};

    /// What lies under a pixel, front to back: the tiles that the pictures hang on.
    std::vector<IPoint> hits(QPointF pixel);
    /// Whether something in front of that ground covers its middle.
    bool isHidden(IPoint northWest, int size);
    /// The tile whose bubble is there; (-1, -1) = none.
    IPoint bubbleAt(QPointF pixel) const;
    bool hasBubbleJustLeft(QPointF pixel) const;
    /// The middle of a tile's bubble, in pixels.
    QPointF bubblePixel(IPoint tile) const;
    CommodityIcons& bubbles() { return *m_bubbles; }
    StreetLife& life() { return m_life; }
    bool areSignsHidden() const { return m_signsHidden; }  // so far away that taps would be guesses

    // Which signs stand over the buildings. In cinematic mode there are none.
    void ShouldShowOverlaysAndCommodityCircles(bool shouldShow, bool shouldShowBuildingRank);
    void SetCinematicModeOn(bool isOn);

    // While something is being placed
    void GreyOutOtherPlayersBuildings();
    void RevertGreyedOutBuildings();
    void showOwnGround(bool isShown);
    void tintBuildings(std::vector<std::pair<int, QColor>> tints);  // by id; those of before get their colours back

    // For what others put on the map
    engine::PicturePtr picture(const SpriteCollectionStringData& sprite);
    engine::MapScene& ground() { return *m_ground; }  // roads, water and bridges
    static constexpr float kGroundDepth = 20'000;     // of its flat tiles; bridges lie nearer by one
    static constexpr float kUnderBridges = kGroundDepth - .5f;
    engine::MapScene& groundMarks() { return *m_marks; }  // between the ground and what stands on it
    engine::MapLayer& groundShapes() { return *m_shapes; }
    engine::MapScene& things() { return *m_things; }
    engine::MapLayer& bannerShapes() { return *m_bannerShapes; }  // over all that stands: banners of armies …
    engine::MapLayer& bannerPictures() { return *m_bannerPictures; }
    engine::MapLayer& guides() { return *m_guides; }  // over everything: the ways that something can go

private:
    struct TileView {
        engine::Sprite main;
        std::vector<engine::Sprite> pieces, signs;  // signs keep their colour
    };
    enum Group { kScrub = 1, kStates, kRanks };

    IPoint nearestBubble(QPointF pixel, bool isMissing) const;
    double bubbleReach() const;
    void showTile(IPoint tile);
    void showTiles(const std::vector<IPoint>& changed);
    void flyBanners(const engine::Picture& picture, QPointF at, float depth, TileView& view);
    void layScenery(const Shard& shard);
    void layWaysOut(const Shard& shard);
    void showMeadow(const std::string& cloth);
    void addSigns(IPoint tile, const TileSpriteData& record, TileView& view);
    void colour(IPoint tile);
    void colourBuildings();
    void setLimits();
    void followZoom();
    void showGroups();
    void settleLife(const Shard& shard);

    engine::SpriteSheets m_sheets;
    engine::MapLayer* m_meadow = nullptr;  // beneath everything
    std::string m_meadowCloth;
    engine::MapScene* m_ground = nullptr;     // roads and water
    engine::MapLayer* m_glints = nullptr;     // on the water
    engine::MapLayer* m_ownGround = nullptr;  // seen while something is placed
    engine::MapLayer* m_shapes = nullptr;     // circles and areas
    engine::MapScene* m_marks = nullptr;      // the grid under what is placed
    engine::MapScene* m_things = nullptr;     // all that stands
    engine::MapLayer* m_smoke = nullptr;
    engine::MapLayer *m_bannerShapes = nullptr, *m_bannerPictures = nullptr;
    engine::MapScene* m_signs = nullptr;  // ranks and states
    engine::MapLayer* m_guides = nullptr;
    std::unique_ptr<CommodityIcons> m_bubbles;  // what waits to be collected

    TileMapManager m_tiles;
    std::vector<TileView> m_views;          // by y · 162 + x
    std::vector<engine::Sprite> m_scenery;  // rocks, and the woods around the city
    std::vector<IPoint> m_sites;
    std::vector<std::pair<int, QColor>> m_tints;  // buildings in another colour than their own
    int64_t m_shardID = -1;
    PlayerID m_owner = PlayerID::Nobody;  // whose ground is marked
    std::optional<Detour> m_lifted;       // for a panel below
    bool m_greyOthers = false;
    bool m_signsHidden = false, m_scrubFaded = false;  // by the distance
    bool m_showsStates = true, m_showsCommodities = true, m_showsRanks = false, m_isCinematic = false;
    StreetLife m_life;
    BuildingLife m_works{m_sheets};
    WalkerManager m_walkers;
};
