#include "base/Find.h"
#include "model/city/BuildTeams.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/CityValues.h"
#include "model/city/Threats.h"
#include "model/layer/Directions.h"
#include "model/rules/Buildings.h"
#include "model/rules/Construction.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"
#include "world/citizens/Standing.h"
#include "world/maker/CityMaker.h"
#include "world/maker/MapSide.h"

#include <algorithm>
#include <climits>

using enum buildingTypes;

namespace {

// Positions as in suburbToMap().
constexpr int kMainRoad = 12;                     // x
constexpr int kSideStreets[] = {47, 37, 32, 23};  // y
constexpr TileRect kParadeGround{13, 33, 4, 4};   // beside the barracks; kept open so that the legion is visible
constexpr IPoint kCentre{kMainRoad, 44};          // houses and services stand as near as possible to this tile,
constexpr IPoint kWorkshops{kMainRoad, 30};       // and workshops to this one

constexpr buildingTypes kServices[] = {Taverna, Shrine_1, Healer, PostOffice, Washrooms, Grammaticus, SmallCourt};
constexpr buildingTypes kMines[] = {TimberYard, Stone_Quarry, ClayPit, IronMine};

/// Counts on from a type in the list of all types.
buildingTypes typeAfter(buildingTypes type, int steps) { return buildingTypes(toInt(type) + steps); }

/// Returns a rank up to a quarter lower. It differs between the buildings of a suburb, so that some are improved with
/// each rise and others later.
int rankFor(int building, int ownersRank)
{
    constexpr int kShares = 8;
    return ownersRank - ownersRank * (building * 5 % kShares) / (4 * kShares);
}

/// Extends one suburb. Its streets grow from the main road as buildings need them, until a tree or rock is in the way.
class SuburbBuilder {
public:
    SuburbBuilder(Shard& shard, int plot, int rank, const Works& works)
        : m_land(shard, seedOfSuburb(shard.ShardID, plot)),
          m_shard(shard),
          m_plot(plot),
          m_rank(rank),
          m_works(works),
          m_owner(shard.getBuildingPtr(plot)->Player()),
          m_ground(wholeSuburb(shard.ShardID))
    {
        clearRuins();
        survey();
    }

    void build()
    {
        improve(*m_shard.getBuildingPtr(m_plot), getUpgradedType(Forum_1, forumLevelAt(m_rank) - 1));
        for (const Building& house : m_shard.getPlayerBuildings(m_owner))
            if (isHouse(house.Type())) improve(house, houseOfLevel(houseLevelAt(rankFor(house.buildingID, m_rank))));
        for (int missing = numHousesAt(m_rank, m_shard.ShardID) - countHouses(m_shard, m_owner); missing > 0; --missing)
            placeHouse(houseOfLevel(houseLevelAt(rankFor(missing, m_rank))));
        for (const buildingTypes service : kServices) placeMissing(service, numBuildingsAt(service, m_rank), kCentre);
        for (const buildingTypes mine : kMines) placeMissing(mine, numBuildingsAt(mine, m_rank), kCentre);
        for (const buildingTypes maker : allBetween(Well, CushionsMaker))
            placeMissing(maker, numBuildingsAt(maker, m_rank), kWorkshops);
        decorate();
        for (const Building& building : m_shard.getPlayerBuildings(m_owner)) improveWorkshop(building);
        if (m_hasChanged) m_shard.variables().set_VAR1_HouseConnectionsRecalc(true);
    }

private:
    struct Ground {
        logicType type = logicType::NoGo;
        int building = 0;
        bool isKeptOpen = false;
        bool makesWay = false;  // for a house: a workshop, garden or statue, which gets another place
    };

    void clearRuins()
    {
        suburbToMap(m_shard.ShardID, m_plot, m_ground).forEachTile([this](IPoint tile) {
            if (m_shard.tile(tile).type() == logicType::RuinAnchor) removeRuins(m_shard, tile);
        });
    }

    /// Reads the suburb's tiles, and the ring road below them.
    void survey()
    {
        m_tiles.resize(size_t(m_ground.width) * size_t(m_ground.height + 1));
        size_t next = 0;
        for (int y = m_ground.y; y <= m_ground.y + m_ground.height; ++y)
            for (int x = m_ground.x; x < m_ground.x + m_ground.width; ++x) {
                const Tile tile = tileAt({x, y});
                const auto isInside = [=](const TileRect& rect) { return rect.contains(IPoint(x, y)); };
                const auto building = m_shard.findBuilding(tile.building());
                const buildingTypes type = building ? building->Type() : Empty;
                m_tiles[next++] = {tile.type(), tile.building(),
                                   isForStreet({x, y}) || tile.combat() != 0 || isInside(kParadeGround) ||
                                       std::ranges::any_of(kCampGrounds, isInside),
                                   isProductionBuilding(type) || isGarden(type) || isSameKind(type, Statues_a_1)};
            }
    }
    Tile tileAt(IPoint tile) const { return m_shard.tile(suburbToMap(m_shard.ShardID, m_plot, tile).corner()); }
    Ground groundAt(IPoint tile) const
    {
        const auto [x, y] = tile - m_ground.corner();
        const bool isKnown = x >= 0 && x < m_ground.width && y >= 0 && y <= m_ground.height;
        return isKnown ? m_tiles[size_t(y) * size_t(m_ground.width) + size_t(x)] : Ground();
    }

    static bool isForStreet(IPoint tile) { return tile.x == kMainRoad || contains(kSideStreets, tile.y); }
    static bool isRoad(const Ground& ground) { return ground.type == logicType::Road1; }
    static bool isOpen(const Ground& ground)
    {
        return ground.type == logicType::Grass || ground.type == logicType::Scrub;
    }

    /// Returns how many tiles have to be paved from the main road to a tile beside a building; -1 = there is no way.
    int countMissingRoad(IPoint tile) const
    {
        if (isRoad(groundAt(tile))) return 0;
        if (!isForStreet(tile)) return -1;
        int missing = 0;
        for (; tile.x != kMainRoad; tile.x += tile.x < kMainRoad ? 1 : -1) {
            const Ground ground = groundAt(tile);
            if (isRoad(ground)) continue;
            if (!isOpen(ground)) return -1;
            ++missing;
        }
        return missing;
    }
    void pave(IPoint tile)
    {
        for (; isForStreet(tile) && tile.x != kMainRoad; tile.x += tile.x < kMainRoad ? 1 : -1)
            if (isOpen(groundAt(tile))) m_land.layRoad(suburbToMap(m_shard.ShardID, m_plot, tile));
    }

    /// Returns how many tiles other buildings have to leave so that this one fits there; -1 = it doesn't. `movedID` is
    /// the building that it replaces.
    int countObstructed(buildingTypes type, const TileRect& rect, int movedID) const
    {
        const logicType rawMaterial = getPrimaryResourceBuildingLogic(type);
        int obstructed = 0;
        for (const IPoint tile : squareOf(rect.corner(), rect.width)) {
            const Ground ground = groundAt(tile);
            const bool isOwn = movedID > 0 && ground.building == movedID;
            const bool makesWay = ground.makesWay && isHouse(type);
            const bool isFree = rawMaterial != logicType::Empty
                                    ? ground.type == rawMaterial
                                    : !ground.isKeptOpen && (isOpen(ground) || isOwn || makesWay);
            if (!isFree) return -1;
            obstructed += makesWay;
        }
        const TileRect onMap = suburbToMap(m_shard.ShardID, m_plot, rect);
        return rawMaterial == logicType::Empty || m_land.isDeposit(onMap.corner()) ? obstructed : -1;
    }

    struct Site {
        TileRect ground;
        IPoint street;  // the tile to which the street must lead
        int cost = INT_MAX;
    };

    /// Returns the best site: near `goal`, and with little new road.
    Site findSite(buildingTypes type, IPoint goal, int movedID = 0) const
    {
        const int size = getBuildingSize(type);
        Site best;
        for (int y = m_ground.y; y + size <= m_ground.y + m_ground.height; ++y)
            for (int x = m_ground.x; x + size <= m_ground.x + m_ground.width; ++x) {
                // Twice the distance to the middle of the building
                int cost = std::abs(2 * (x - goal.x) + size - 1) + std::abs(2 * (y - goal.y) + size - 1);
                if (cost >= best.cost) continue;
                const TileRect rect{x, y, size, size};
                const int obstructed = countObstructed(type, rect, movedID);
                if (obstructed < 0) continue;
                cost += obstructed;
                for (const IPoint street : ringAround(rect.corner(), size))
                    if (const int road = countMissingRoad(street); road >= 0 && cost + road < best.cost)
                        best = {rect, street, cost + road};
            }
        return best;
    }

    /// Prepares a site, and returns its tiles on the map.
    TileRect clear(const Site& site)
    {
        const TileRect ground = suburbToMap(m_shard.ShardID, m_plot, site.ground);
        ground.forEachTile([this](IPoint tile) {
            if (const auto building = buildingOn(m_shard, tile)) removeBuilding(m_shard, *building, Remains::Grass);
        });
        pave(site.street);
        return ground;
    }

    bool place(buildingTypes type, IPoint goal)
    {
        const Site site = m_works.most > 0 ? findSite(type, goal) : Site();
        if (site.cost == INT_MAX) return false;
        const TileRect rect = clear(site);
        auto building = m_land.build(type, rect.corner(), firstRankOf(type), m_owner);
        if (!building) return false;
        setEndOfWorks(*building, getBuildingConstructionTime(type, /*resourceShard=*/false, m_works.epoch) * 1ms);
        survey();
        return true;
    }

    /// Adds buildings of a type up to `number`, if the forum has room for their workers.
    void placeMissing(buildingTypes type, int number, IPoint goal)
    {
        int missing = number - countBuildingType(m_shard, m_owner, type);
        while (missing > 0 && hasRoomForWorker(type) && place(type, goal)) --missing;
    }
    bool hasRoomForWorker(buildingTypes type) const
    {
        return !doesBuildingNeedAWorker(type) || countFreeWorkPermits(m_shard, *m_shard.getBuildingPtr(m_plot)) > 0;
    }

    /// Adds gardens and statues between the houses.
    void decorate()
    {
        constexpr int kRanksForAGarden = 25;
        constexpr int kRanksForAStatue = 15;
        constexpr int kMost = 8;
        const int variant = m_plot % 4;
        placeMissing(typeAfter(Gardens_Large_1, variant), std::min(m_rank / kRanksForAGarden, kMost), kCentre);
        placeMissing(typeAfter(Statues_a_1, variant), std::min(m_rank / kRanksForAStatue, kMost), kCentre);
    }

    /// Returns the best house that needs less room; Empty for hovels.
    static buildingTypes smallerHouse(buildingTypes house)
    {
        const int size = getBuildingSize(house);
        while (getBuildingSize(house) == size) house = getUpgradedType(house, -1);
        return house;
    }
    /// Returns what can be built in one piece of work that takes its time.
    buildingTypes limited(buildingTypes oldType, buildingTypes type) const
    {
        constexpr int kLevelsAtOnce = 3;
        return m_works.epoch > 0 ? std::min(type, typeAfter(oldType, kLevelsAtOnce)) : type;
    }
    /// Builds the best house, up to `type`, for which there is room.
    void placeHouse(buildingTypes type)
    {
        type = limited(Empty, type);
        while (type > Empty && !place(type, kCentre)) type = smallerHouse(type);
    }
    /// Improves a house or forum. A house that needs more room moves, or gets no better than its size allows.
    void improve(Building building, buildingTypes type)
    {
        const buildingTypes oldType = building.Type();
        type = limited(oldType, type);
        if (m_works.most < 1 || type <= oldType || building.isConstructing(m_shard.gameTick())) return;
        const int oldSize = getBuildingSize(oldType);
        Site site;
        for (; getBuildingSize(type) > oldSize; type = smallerHouse(type)) {
            site = findSite(type, kCentre, building.buildingID);
            if (site.cost < INT_MAX) break;
        }
        if (type <= oldType) return;
        const std::chrono::seconds time = timeOfUpgrade(building);
        building.set_Type(type);
        if (site.cost < INT_MAX) {
            deleteBuildingLogic(m_shard, tileOf(building), oldSize, oldType, Remains::Grass);
            const TileRect rect = clear(site);
            setBuildingLogic(m_shard, rect.corner(), rect.width, type, building.buildingID);
            building.set_X(int16_t(rect.x));
            building.set_Y(int16_t(rect.y));
            survey();
        }
        setEndOfWorks(building, time);
    }
    void improveWorkshop(Building building)
    {
        const int level = buildingLevelAt(rankFor(building.buildingID, m_rank));
        if (m_works.most < 1 || !makesGoods(building.Type()) || building.buildingUpgradeRank() >= level ||
            building.isConstructing(m_shard.gameTick()))
            return;
        const std::chrono::seconds time = timeOfUpgrade(building);
        building.set_buildingUpgradeRank(int16_t(level));
        setEndOfWorks(building, time);
    }
    std::chrono::seconds timeOfUpgrade(const Building& building) const
    {
        return getBuildingUpgradeTimeInSeconds(m_shard, building, /*cards=*/{}, m_works.epoch) * 1s;
    }
    void setEndOfWorks(Building building, DateTime::Duration time)
    {
        building.set_B5_CompletionTime(m_works.epoch > 0 ? m_shard.gameTick() + time / 1ms : 0);
        --m_works.most;
        m_hasChanged = true;
    }

    Land m_land;
    Shard& m_shard;
    int m_plot;
    int m_rank;
    Works m_works;
    PlayerID m_owner;
    TileRect m_ground;
    std::vector<Ground> m_tiles;
    bool m_hasChanged = false;
};

}

void growSuburb(Shard& shard, int plot, int rank, const Works& works)
{
    const auto forum = shard.findBuilding(plot);
    if (!forum) return;
    const bool isAttacked =
        std::ranges::any_of(shard.getPlayerBuildings(forum->Player()), [&](const Building& building) {
            return attackerOf(shard, building) || isContested(shard, building);
        });
    if (!isAttacked) SuburbBuilder(shard, plot, rank, works).build();
}
