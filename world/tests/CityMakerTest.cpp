#include "world/maker/CityMaker.h"

#include "model/city/Occupants.h"
#include "model/layer/BlockingCircles.h"
#include "model/layer/Directions.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"

#include <gtest/gtest.h>

#include <set>

using namespace ShardIdentifier;

namespace {

int64_t shardOf(ShardType type) { return createIdentifier(1, 1000, 1300, type, 3); }

/// Returns whether a path over tiles that `allows` accepts connects two tiles.
template <class Allows> bool isConnected(const Shard& shard, IPoint from, IPoint to, Allows allows)
{
    std::vector<IPoint> open{from};
    std::set<int> seen;
    while (!open.empty()) {
        const IPoint at = open.back();
        open.pop_back();
        if (at == to) return true;
        for (int direction = 0; direction < 4; ++direction) {
            const IPoint next = at + stepOf(Dircs(direction));
            if (Shard::isOnMap(next.x, next.y) && allows(shard.tile(next.x, next.y).type()) &&
                seen.insert(next.y * ShardLayout::kMapWidth + next.x).second)
                open.push_back(next);
        }
    }
    return false;
}

bool isWater(logicType type) { return type == logicType::River || type == logicType::BridgeRoad; }
bool isRoad(logicType type) { return type > logicType(100); }

TEST(CityMaker, everyPlaceHasItsForumRoadAndWater)
{
    const IPoint forums[] = {{19, 48},  {43, 48},  {67, 48},   {91, 48},   {111, 19}, {111, 43}, {111, 67}, {111, 91},
                             {68, 111}, {92, 111}, {116, 111}, {140, 111}, {48, 68},  {48, 92},  {48, 116}, {48, 140}};
    const int zones[] = {15, 16, 13, 14, 11, 12, 9, 8, 4, 5, 2, 3, 10, 7, 6, 1};
    const IPoint towardsWater[] = {{0, 7}, {-7, 0}, {0, -7}, {7, 0}};  // from a forum's middle

    Shard shard(shardOf(ShardType::PLAYER_LEVEL_1_MAINLAND));
    makeCity(shard);
    for (int place = 1; place <= 16; ++place) {
        SCOPED_TRACE(place);
        EXPECT_EQ(findFreePlace(shard), place);
        const auto suburb = settle(shard, place, {.userID = 100 + place, .name = "Aelia"});
        ASSERT_TRUE(suburb && suburb->barracksID && suburb->barbarianCampID && suburb->legionEntityID);
        EXPECT_FALSE(settle(shard, place, {.userID = 7, .name = "Late"}));

        const PlayerID owner = shard.findPlayer(100 + place);
        EXPECT_EQ(shard.findForumXYForUserID(100 + place), forums[place - 1]);
        EXPECT_EQ(shard.getPlayerZone(owner), zones[place - 1]);
        EXPECT_EQ(shard.getPlayerBuildings(owner).size(), 8u);
        EXPECT_EQ(shard.getBuildingPtr(suburb->barbarianCampID)->B4_ArmyID(), kFirstCampArmy);

        const IPoint middle = forums[place - 1] + IPoint(1, 1);
        for (const IPoint way : towardsWater) {
            const IPoint tile = middle + way;
            EXPECT_EQ(isWater(shard.tile(tile.x, tile.y).type()), way == towardsWater[(place - 1) / 4]);
        }
        const IPoint quay{62, 70};
        EXPECT_TRUE(isConnected(shard, middle, quay, isRoad));

        std::set<logicType> deposits;
        for (int y = 0; y < ShardLayout::kMapHeight; ++y)
            for (int x = 0; x < ShardLayout::kMapWidth; ++x)
                if (shard.getOwnerDataXY(x, y) == owner) deposits.insert(shard.tile(x, y).type());
        for (const logicType kind : {logicType::Wood, logicType::Stone, logicType::Iron, logicType::Clay})
            EXPECT_TRUE(deposits.contains(kind)) << nameOf(kind);
    }
    EXPECT_EQ(findFreePlace(shard), 0);

    // The empire map shows each resident on a place of its own.
    std::set<int> shown;
    for (const ShardOccupancyData& occupant : listOccupants(shard))
        shown.insert(mapForumSlotToDisplaySlot(occupant.forumSlot, false));
    EXPECT_EQ(shown.size(), 16u);
    EXPECT_FALSE(shown.contains(-1));
}

/// Half as many places as elsewhere, each with twice the land.
TEST(CityMaker, romeHasEightPlaces)
{
    Shard rome(shardOf(ShardType::PLAYER_LEVEL_5_ROME), 5);
    makeCity(rome);
    constexpr int kAreas[] = {16, 11, 12, 15, 9, 14, 13, 10};  // by the empire map's forum slot
    std::set<int> slots;
    for (int place = 1; place <= 8; ++place) {
        SCOPED_TRACE(place);
        ASSERT_EQ(findFreePlace(rome), place);
        const auto suburb = settle(rome, place, {.userID = 100 + place, .name = "Aelia"});
        ASSERT_TRUE(suburb && suburb->barracksID && suburb->barbarianCampID && suburb->legionEntityID);
        growSuburb(rome, place, 3);
        const IPoint middle = forumTile(rome.ShardID, place) + IPoint(1, 1);
        const int slot = getForumSlotFromXY(middle.x, middle.y);
        ASSERT_TRUE(slot >= 0 && slot < 8);
        slots.insert(slot);
        EXPECT_EQ(rome.getPlayerZone(PlayerID(place)), kAreas[slot]);
        EXPECT_TRUE(isConnected(rome, middle, {62, 70}, isRoad));
        const IPoint arch = getCityEntryExitLocation(*rome.getBuildingPtr(place), true);
        EXPECT_EQ(rome.getBuildingPtr(rome.tile(arch.x, arch.y).building())->Type(), buildingTypes::ExitArch);
    }
    EXPECT_EQ(findFreePlace(rome), 0);
    EXPECT_EQ(slots.size(), 8u);
    std::map<PlayerID, int> land;
    for (int y = 0; y < ShardLayout::kMapHeight; ++y)
        for (int x = 0; x < ShardLayout::kMapWidth; ++x) {
            ++land[rome.getOwnerDataXY(x, y)];
            const bool isEdge = x == 0 || y == 0;
            EXPECT_TRUE(isEdge || isRoadTileDeletable(x, y, true) || isRoad(rome.tile(x, y).type())) << x << ' ' << y;
        }
    for (int place = 1; place <= 8; ++place) EXPECT_EQ(land[PlayerID(place)], 2'256) << "equal shares";
}

TEST(CityMaker, shipsReachTheDocksAndTheirWharves)
{
    Shard shard(shardOf(ShardType::PLAYER_LEVEL_1_MAINLAND));
    makeCity(shard);
    const struct {
        IPoint sea, dock;
    } routes[] = {{{1, 56}, {61, 56}}, {{104, 1}, {104, 61}}, {{56, 159}, {56, 99}}, {{159, 104}, {99, 104}}};
    for (const auto& [sea, dock] : routes) EXPECT_TRUE(isConnected(shard, sea, dock, isWater)) << dock.ToString();

    for (const IPoint dock : {IPoint(58, 58), IPoint(96, 58), IPoint(58, 96), IPoint(96, 96)}) {
        ASSERT_EQ(shard.getBuildingPtr(shard.tile(dock.x, dock.y).building())->Type(), buildingTypes::Docks);
        const bool isWest = dock.x == 58, isNorth = dock.y == 58;
        std::set<int> wharves;
        for (int i = 0; i < 6; ++i)
            for (const int n : {1, 3, 5, 7}) {
                const IPoint tiles[] = {dock + IPoint(isWest ? 8 + 2 * i : -2 - 2 * i, n),
                                        dock + IPoint(n - 1, isNorth ? 9 + 2 * i : -1 - 2 * i)};
                for (const IPoint tile : tiles)
                    if (const auto found = shard.getBuildingPtr(shard.tile(tile.x, tile.y).building());
                        found && isWharf(found->Type()))
                        wharves.insert(found->buildingID);
            }
        EXPECT_EQ(wharves.size(), 24u) << dock.ToString();
    }
}

TEST(CityMaker, barbarianLandsHaveCampsCirclesAndGoods)
{
    Shard village(shardOf(ShardType::RESOURCE_Amber), 3);
    makeTown(village);
    Shard stronghold(shardOf(ShardType::BARB_STRONGHOLD_3_OUTER), 3);
    makeStronghold(stronghold);

    const auto count = [](const Shard& shard, auto test) {
        int number = 0;
        for (int id = 1; id < shard.buildingScanEnd(); ++id)
            number += shard.getBuildingPtr(id)->exists() && test(*shard.getBuildingPtr(id));
        return number;
    };
    const auto isCamp = [](const Building& building) {
        return building.Type() >= buildingTypes::BarbHall1 && building.Type() <= buildingTypes::BarbHall48;
    };
    EXPECT_GE(count(village, isCamp), 10);
    EXPECT_EQ(count(stronghold, [](const Building& building) { return building.Type() == buildingTypes::StoneCircle; }),
              25);
    EXPECT_EQ(count(stronghold, [](const Building& building) { return building.IsGreaterStoneCircle(); }), 1);
    int amber = 0;
    for (int y = 0; y < ShardLayout::kMapHeight; ++y)
        for (int x = 0; x < ShardLayout::kMapWidth; ++x) amber += village.tile(x, y).type() == logicType::Amber;
    EXPECT_GE(amber, 4 * 100);
    const auto isLand = [](logicType type) { return type >= logicType::UnitWalkable; };
    for (const IPoint entry : {IPoint(15, 156), IPoint(145, 141), IPoint(145, 26)})
        EXPECT_TRUE(isConnected(village, {60, 80}, entry, isLand)) << entry.ToString();
}

TEST(CityMaker, grownSuburbsStayOnTheirOwnGround)
{
    Shard city(shardOf(ShardType::PLAYER_LEVEL_1_MAINLAND), 1);
    makeCity(city);
    for (const int place : {2, 7, 16}) {
        settle(city, place, {place, "Neighbour"});
        growSuburb(city, place, 2);
        int houses = 0;
        for (int id = ShardLayout::kNumPlayerSlots + 1; id < city.buildingScanEnd(); ++id) {
            const Building building = *city.getBuildingPtr(id);
            if (!building.exists() || building.Player() != PlayerID(place)) continue;
            houses += isHouse(building.Type());
            EXPECT_EQ(city.getOwnerDataXY(building.X(), building.Y()), PlayerID(place))
                << place << ": " << building.X() << ", " << building.Y();
        }
        EXPECT_GT(houses, 8) << place;  // a new suburb has four
    }
}

}
