#include "world/maker/CityMaker.h"

#include "client/city/entities/ClientTraders.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Occupants.h"
#include "model/city/Threats.h"
#include "model/layer/BlockingCircles.h"
#include "model/layer/GridSpread.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/PlaceOfType.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <set>

namespace {

/// Returns whether two tiles are connected by a path of tiles for which `isPassable` returns true.
template <class IsPassable> bool isConnected(const Shard& shard, IPoint from, IPoint to, IsPassable isPassable)
{
    std::vector<IPoint> reached{from};
    std::set<int> visited;
    while (!reached.empty()) {
        const IPoint tile = reached.back();
        reached.pop_back();
        if (tile == to) return true;
        for (const Dircs direction : kMainDirections) {
            const IPoint next = tile + stepOf(direction);
            if (Shard::isOnMap(next) && std::invoke(isPassable, shard.tile(next)) &&
                visited.insert(tileIndexOf(next)).second)
                reached.push_back(next);
        }
    }
    return false;
}

/// Checks that no other building and no neighbour has a tile of this one.
void expectOwnGround(const Shard& city, const Building& building)
{
    getFootprint(building).forEachTile([&](IPoint tile) {
        EXPECT_EQ(city.tile(tile).building(), building.buildingID);
        EXPECT_EQ(city.getOwnerDataXY(tile), building.Player());
    });
}

constexpr IPoint kQuay{62, 70};  // a tile of the road along the quay, to which each suburb is connected

TEST(CityMaker, everyPlotHasItsForumRoadAndWater)
{
    // By plot: the north-west tile of the forum, and the zone of the map that belongs to the player.
    const IPoint forums[] = {{19, 48},  {43, 48},  {67, 48},   {91, 48},   {111, 19}, {111, 43}, {111, 67}, {111, 91},
                             {68, 111}, {92, 111}, {116, 111}, {140, 111}, {48, 68},  {48, 92},  {48, 116}, {48, 140}};
    const int zones[] = {15, 16, 13, 14, 11, 12, 9, 8, 4, 5, 2, 3, 10, 7, 6, 1};
    // The way from the middle of a forum to the water, one for each side of the city.
    const IPoint towardsWater[] = {{0, 7}, {-7, 0}, {0, -7}, {7, 0}};

    Shard shard(placeOfType(ShardType::PLAYER_LEVEL_1_MAINLAND));
    makeCity(shard);
    for (int plot = 1; plot <= 16; ++plot) {
        SCOPED_TRACE(plot);
        EXPECT_EQ(findFreePlot(shard), plot);
        const auto suburb = settle(shard, plot, {.userID = 100 + plot, .name = "Aelia"});
        ASSERT_TRUE(suburb && suburb->barracksID && suburb->barbarianCampID && suburb->legionEntityID);
        EXPECT_FALSE(settle(shard, plot, {.userID = 7, .name = "Late"}));

        const PlayerID owner = shard.findPlayer(100 + plot);
        EXPECT_EQ(shard.findForumXYForUserID(100 + plot), forums[plot - 1]);
        EXPECT_EQ(shard.getPlayerZone(owner), zones[plot - 1]);
        EXPECT_EQ(shard.getPlayerBuildings(owner).size(), 8u) << "forum, barracks, well, fishery and four houses";
        EXPECT_EQ(shard.getBuildingPtr(suburb->barbarianCampID)->B4_ArmyID(), kFirstCampArmy);

        const IPoint middle = forums[plot - 1] + IPoint(1, 1);
        const int side = (plot - 1) / 4;
        for (const IPoint offset : towardsWater) {
            const IPoint tile = middle + offset;
            EXPECT_EQ(isWater(shard.tile(tile).type()), offset == towardsWater[side]);
        }
        EXPECT_TRUE(isConnected(shard, middle, kQuay, &Tile::isRoad));

        std::set<logicType> deposits;
        for (const IPoint tile : allTiles())
            if (shard.getOwnerDataXY(tile) == owner) deposits.insert(shard.tile(tile).type());
        for (const logicType kind : {logicType::Wood, logicType::Stone, logicType::Iron, logicType::Clay})
            EXPECT_TRUE(deposits.contains(kind)) << nameOf(kind);
    }
    EXPECT_EQ(findFreePlot(shard), 0);

    // The empire map shows each resident at a spot of its own.
    std::set<int> displaySlots;
    for (const ShardOccupancyData& occupant : listOccupants(shard))
        displaySlots.insert(mapForumSlotToDisplaySlot(occupant.forumSlot, /*isRome=*/false));
    EXPECT_EQ(displaySlots.size(), 16u);
    EXPECT_FALSE(displaySlots.contains(-1));
}

/// Half as many plots as elsewhere, each with twice the land.
TEST(CityMaker, romeHasEightPlots)
{
    Shard rome(placeOfType(ShardType::PLAYER_LEVEL_5_ROME), /*provinceLevel=*/5);
    makeCity(rome);
    constexpr int kZones[] = {16, 11, 12, 15, 9, 14, 13, 10};  // by the empire map's forum slot
    std::set<int> slots;
    for (int plot = 1; plot <= 8; ++plot) {
        SCOPED_TRACE(plot);
        ASSERT_EQ(findFreePlot(rome), plot);
        const auto suburb = settle(rome, plot, {.userID = 100 + plot, .name = "Aelia"});
        ASSERT_TRUE(suburb && suburb->barracksID && suburb->barbarianCampID && suburb->legionEntityID);
        for (const int rank : {20, 100, 300, 600}) growSuburb(rome, plot, rank);
        int numHouses = 0;
        for (const Building& building : rome.getPlayerBuildings(PlayerID(plot))) {
            expectOwnGround(rome, building);
            numHouses += isHouse(building.Type());
        }
        EXPECT_GT(numHouses, GameSettings::MAX_HOUSES_PER_NORMAL_CITY);
        const IPoint middle = forumCentre(rome.ShardID, plot);
        const int slot = getForumSlotFromXY(middle);
        ASSERT_TRUE(slot >= 0 && slot < 8);
        slots.insert(slot);
        EXPECT_EQ(rome.getPlayerZone(PlayerID(plot)), kZones[slot]);
        EXPECT_TRUE(isConnected(rome, middle, kQuay, &Tile::isRoad));
        const Building forum = *rome.getBuildingPtr(plot);  // a forum has the number of its plot
        const IPoint arch = getCityEntryExitLocation(forum, /*archLocation=*/true);
        EXPECT_EQ(buildingOn(rome, arch)->Type(), buildingTypes::ExitArch);
    }
    EXPECT_EQ(findFreePlot(rome), 0);
    EXPECT_EQ(slots.size(), 8u);
    std::map<PlayerID, int> land;
    for (const IPoint tile : allTiles()) {
        ++land[rome.getOwnerDataXY(tile)];
        const bool mustBeRoad = !isRoadTileDeletable(tile, /*isRome=*/true);
        EXPECT_TRUE(!mustBeRoad || rome.tile(tile).isRoad()) << tile.ToString();
    }
    constexpr int kShare = 2 * 24 * 47;  // tiles of two ordinary suburbs
    for (int plot = 1; plot <= 8; ++plot) EXPECT_EQ(land[PlayerID(plot)], kShare);
}

TEST(CityMaker, shipsReachTheDocksAndTheirWharves)
{
    Shard shard(placeOfType(ShardType::PLAYER_LEVEL_1_MAINLAND));
    makeCity(shard);
    const auto isNavigable = [](const Tile& tile) { return isWater(tile.type()); };
    for (const auto& [outside, dock] : kWaterways)
        EXPECT_TRUE(isConnected(shard, outside, dock, isNavigable)) << dock.ToString();

    // On each side that faces another dock, a dock has twelve wharves: two rows of six.
    constexpr int kDockSize = 8;       // tiles
    constexpr int kRowLength = 6 * 2;  // a wharf is two tiles long
    const auto countWharves = [&](const TileRect& rect) {
        std::set<int> wharves;
        rect.forEachTile([&](IPoint tile) {
            if (const auto building = buildingOn(shard, tile); building && isWharf(building->Type()))
                wharves.insert(building->buildingID);
        });
        return wharves.size();
    };
    for (const IPoint dock : {IPoint(58, 58), IPoint(96, 58), IPoint(58, 96), IPoint(96, 96)}) {
        ASSERT_EQ(buildingOn(shard, dock)->Type(), buildingTypes::Docks);
        const bool isWest = dock.x == 58;
        const bool isNorth = dock.y == 58;
        const int besideX = isWest ? dock.x + kDockSize : dock.x - kRowLength;
        const int besideY = isNorth ? dock.y + kDockSize : dock.y - kRowLength;
        EXPECT_EQ(countWharves({besideX, dock.y, kRowLength, kDockSize}), 12u) << dock.ToString();
        EXPECT_EQ(countWharves({dock.x, besideY, kDockSize, kRowLength}), 12u) << dock.ToString();
    }
}

TEST(CityMaker, barbarianLandsHaveCampsCirclesAndGoods)
{
    Shard town(placeOfType(ShardType::RESOURCE_Amber), /*provinceLevel=*/3);
    makeTown(town);
    Shard stronghold(placeOfType(ShardType::BARB_STRONGHOLD_3_OUTER), /*provinceLevel=*/3);
    makeStronghold(stronghold);

    EXPECT_GE(getBarbHuts(town).size(), 10u);
    const std::vector<Building> circles = getStoneCircles(stronghold);
    EXPECT_EQ(circles.size(), 25u);
    EXPECT_EQ(std::ranges::count_if(circles, &Building::IsGreaterStoneCircle), 1);
    int numAmberTiles = 0;
    for (const IPoint tile : allTiles()) numAmberTiles += town.tile(tile).type() == logicType::Amber;
    EXPECT_GE(numAmberTiles, 400);
    constexpr IPoint kMainRoad{60, 80};
    // Where the player's legions and the barbarians land.
    for (const IPoint entry : {IPoint(15, 156), IPoint(145, 141), IPoint(145, 26)})
        EXPECT_TRUE(isConnected(town, kMainRoad, entry, &Tile::isWalkable)) << entry.ToString();
}

/// What stands in a suburb is improved as its owner rises, and larger houses find room.
TEST(CityMaker, suburbsGrowOnTheirOwnGround)
{
    Shard city(placeOfType(ShardType::PLAYER_LEVEL_1_MAINLAND), /*provinceLevel=*/4);
    makeCity(city);
    for (const int plot : {2, 7, 16}) {
        SCOPED_TRACE(plot);
        settle(city, plot, {.userID = plot, .name = "Neighbour", .numHouses = 3});
        // Number of houses, and their levels.
        const auto assess = [&] {
            std::pair<int, int> houses;
            for (const Building& building : city.getPlayerBuildings(PlayerID(plot))) {
                expectOwnGround(city, building);
                if (!isHouse(building.Type())) continue;
                ++houses.first;
                houses.second += getHouseLevel(building.Type());
            }
            return houses;
        };
        auto last = assess();
        for (const int rank : {12, 20, 40, 80, 150, 300, 480}) {
            SCOPED_TRACE(rank);
            growSuburb(city, plot, rank);
            const auto next = assess();
            EXPECT_GE(next.first, last.first);
            EXPECT_GT(next.second, last.second);
            last = next;
        }
        EXPECT_GE(last.first, 8);
        EXPECT_GT(last.second / last.first, getHouseLevel(buildingTypes::House_Domus_1));
        // Every house has a road to the forum.
        auto data = std::make_unique<LayerData>();
        city.variables().set_VAR1_HouseConnectionsRecalc(true);
        rebuildHouseConnections(*data, city);
        for (const Building& building : city.getPlayerBuildings(PlayerID(plot)))
            EXPECT_TRUE(!isHouse(building.Type()) || building.B1_GotRoadRoute());
    }
}

}
