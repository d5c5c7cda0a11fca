#include "model/rules/Buildings.h"
#include "model/shard/Shard.h"
#include "world/maker/CityMaker.h"
#include "world/maker/MapSide.h"

#include <algorithm>

namespace {

// Positions as in suburbToMap().
constexpr int kMainRoad = 12;                     // x
constexpr int kSideStreets[] = {47, 37, 32, 23};  // y
constexpr int kFarthestLeft = 1;
constexpr int kFarthestRight = 22;
constexpr TileRect kParadeGround{13, 33, 4, 4};  // beside the barracks; kept open so that the legion is visible

bool isOnParadeGround(int x, int y, int size)
{
    return x < kParadeGround.x + kParadeGround.width && kParadeGround.x < x + size &&
           y < kParadeGround.y + kParadeGround.height && kParadeGround.y < y + size;
}

buildingTypes upgraded(buildingTypes first, int steps) { return buildingTypes(toInt(first) + steps); }

/// Returns a random house that suits the wealth.
buildingTypes houseFor(Land& land, int wealth)
{
    constexpr int kLevelsPerWealth = 3;
    constexpr int kNumLevels = 6;  // of the houses in one suburb
    return upgraded(buildingTypes::House_Hovel_3, wealth * kLevelsPerWealth + land.random(kNumLevels));
}

/// Returns a random building to stand between the houses.
buildingTypes otherBuildingFor(Land& land)
{
    using enum buildingTypes;
    constexpr buildingTypes kKinds[] = {Gardens_Large_1, Gardens_Large_2, Gardens_Large_3, Shrine_1, Shrine_3, Shrine_5,
                                        FishFarm,        PotsFarm,        OilFarm,         Bakers,   Well,     VegFarm};
    return kKinds[land.random(int(std::size(kKinds)))];
}

}

buildingTypes grownForum(int wealth)
{
    constexpr int kLevelsPerWealth = 6;
    return upgraded(buildingTypes::Forum_1, std::clamp(wealth, 1, 3) * kLevelsPerWealth);
}

void growSuburb(Shard& shard, int plot, int wealth)
{
    auto forum = shard.getBuildingPtr(plot);
    if (!forum || !forum->exists()) return;
    Land land(shard, seedOfSuburb(shard.ShardID, plot));
    const PlayerID owner = forum->Player();
    forum->set_Type(grownForum(wealth));

    const auto isOwnGround = [&](const TileRect& rect) {
        const int right = rect.x + rect.width - 1;
        const int bottom = rect.y + rect.height - 1;
        return shard.getOwnerDataXY(rect.x, rect.y) == owner && shard.getOwnerDataXY(right, rect.y) == owner &&
               shard.getOwnerDataXY(rect.x, bottom) == owner && shard.getOwnerDataXY(right, bottom) == owner;
    };
    const auto build = [&](buildingTypes type, int x, int y) {
        const int size = getBuildingSize(type);
        const TileRect rect = suburbToMap(shard.ShardID, plot, {x, y, size, size});
        if (!land.isOpen(rect) || !isOwnGround(rect) || isOnParadeGround(x, y, size)) return;
        constexpr int kRank = 2;
        const int rank = isHouse(type) ? 0 : kRank;  // a house's type is its level
        auto building = land.build(type, rect.x, rect.y, rank, owner);
        if (building && isHouse(type)) building->set_B1_GotRoadRoute(true);
    };
    const auto pave = [&](int x, int y) {
        const TileRect tile = suburbToMap(shard.ShardID, plot, {x, y, 1, 1});
        if (!land.isOpen(tile)) return false;
        land.layRoad(tile);
        return true;
    };

    // Returns a random house or, for about one building in `interval`, something else.
    const auto chooseType = [&](int interval) {
        return land.random(interval) == 0 ? otherBuildingFor(land) : houseFor(land, wealth);
    };

    // Houses stand on both sides of a street. A street ends at the first tree or rock.
    for (const int street : kSideStreets) {
        int left = kMainRoad;
        int right = kMainRoad;
        while (left > kFarthestLeft && pave(left - 1, street)) --left;
        while (right < kFarthestRight && pave(right + 1, street)) ++right;
        for (int x = left; x <= right; ++x)
            for (const bool isAbove : {true, false}) {
                const buildingTypes type = chooseType(/*interval=*/4);
                build(type, x, isAbove ? street - getBuildingSize(type) : street + 1);
            }
    }
    // The main road has buildings on both sides, too.
    constexpr int kFirstRow = 8;
    constexpr int kLastRow = 45;
    for (int y = kFirstRow; y <= kLastRow; ++y)
        for (const bool isLeft : {true, false}) {
            const buildingTypes type = chooseType(/*interval=*/3);
            build(type, isLeft ? kMainRoad - getBuildingSize(type) : kMainRoad + 1, y);
        }
    shard.variables().set_VAR1_HouseConnectionsRecalc(true);
}
