#include "battle/maps/SBattleMapDefinitions.h"
#include "model/city/BuildingPlacement.h"
#include "model/empire/SacredSpaces.h"
#include "model/layer/Combat.h"
#include "model/layer/Directions.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "world/maker/CityMaker.h"
#include "world/maker/MapSide.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr int kCampSize = 3;  // tiles along an edge

/// Returns the ID of the battle map that has a camp's army.
int campArmy(int level)
{
    constexpr int kHighestLevel = 50;
    return battle::SBattleMapDefinitions::getMapSetupID(std::clamp(level, 1, kHighestLevel) - 1,
                                                        battle::MapSetupTypes::Hut, /*random=*/0, eRace::Germanic);
}

buildingTypes hallOfLevel(int level)
{
    constexpr int kHighestLevel = getHutLevel(buildingTypes::BarbHall48);
    return buildingTypes(toInt(buildingTypes::BarbHall1) + std::clamp(level, 1, kHighestLevel) - 1);
}

/// Builds a camp where the ground is open.
std::optional<Building> buildCamp(Land& land, const TileRect& rect, int level)
{
    if (!land.isOpen(rect)) return {};
    auto camp = land.build(hallOfLevel(level), rect.corner(), level);
    if (camp) camp->set_B4_ArmyID(campArmy(level));
    return camp;
}

/// Returns the lowest level of the camps in a province. It rises with the distance from Rome.
int firstLevel(const Shard& shard, int levelsPerProvince) { return shard.provinceLevel * levelsPerProvince; }

constexpr TileRect kLand{4, 4, 154, 154};       // the sea surrounds it
constexpr TileRect kInnerLand{4, 4, 150, 150};  // where woods and rocks can begin
constexpr IPoint kMiddleCircle{Building::kGreaterCircle, Building::kGreaterCircle};

// The size of a coast's steps in tiles, see layIsland().
constexpr int kCoarseCoast = 8;
constexpr int kFineCoast = 1;

/// Fills water that is only one tile wide along the coast.
void closeSlits(Land& land)
{
    const auto isRiver = [&land](int x, int y) { return land.shard().tile(x, y).type() == logicType::River; };
    constexpr int kPasses = 2;  // filling one slit can leave another
    for (int pass = 0; pass < kPasses; ++pass)
        kLand.forEachTile([&](IPoint tile) {
            const auto [x, y] = tile;
            const bool isBetweenLand =
                (!isRiver(x - 1, y) && !isRiver(x + 1, y)) || (!isRiver(x, y - 1) && !isRiver(x, y + 1));
            if (isRiver(x, y) && isBetweenLand) land.fill(tile, logicType::Grass);
        });
}

/// Surrounds the shard's areas with sea, and adds small headlands along the coast. `step` is the size in tiles of the
/// coast's steps: where areas are cut diagonally, single tiles would look like a saw.
void layIsland(Land& land, int step)
{
    const Shard& shard = land.shard();
    const auto isInArea = [&shard](int x, int y) { return shard.getZone(x, y) != 0; };
    // The map is divided into squares of `step` tiles. A square is land if one of its corners is in an area.
    const auto isLand = [=](int x, int y) {
        const int left = x / step * step;
        const int top = y / step * step;
        const int right = left + step - 1;
        const int bottom = top + step - 1;
        return isInArea(left, top) || isInArea(right, top) || isInArea(left, bottom) || isInArea(right, bottom);
    };
    kMapWithoutEdge.forEachTile([&](IPoint tile) {
        bool isOnOrNextToLand = false;
        forEachTileAround(tile, 1, [&](IPoint near) { isOnOrNextToLand |= isLand(near.x, near.y); });
        if (!isOnOrNextToLand) land.fill(tile, logicType::River);
    });

    constexpr int kMaxAttempts = 1500;  // few of them hit the coast
    constexpr int kLargestRadius = 4;
    constexpr TileRect kHeadlands{6, 6, 150, 150};
    for (int attempt = 0; attempt < kMaxAttempts; ++attempt) {
        const IPoint middle = land.randomTile(kHeadlands);
        const int radius = 1 + land.random(kLargestRadius);
        const bool isBesideLand = isLand(middle.x - radius, middle.y) || isLand(middle.x + radius, middle.y);
        if (shard.tile(middle).type() != logicType::River || !isBesideLand) continue;
        forEachTileAround(middle, radius, [&](IPoint tile) {
            if (distanceSquared(tile, middle) <= radius * radius + 1) land.fill(tile, logicType::Grass);
        });
    }
    closeSlits(land);
    // Three tiles along the edge stay water, as the sea continues into the haze outside of the map.
    kMapWithoutEdge.forEachTile([&land](IPoint tile) {
        if (!kLand.contains(tile)) land.fill(tile, logicType::River);
    });
}

/// Extends the land to a tile in the sea, and lays a winding road there from the middle of the map.
void layHeadland(Land& land, IPoint end)
{
    constexpr int kBends = 4;
    constexpr int kRoadside = 5;   // tiles of land on both sides of the road
    constexpr int kAroundEnd = 9;  // tiles of land around the road's end
    const auto layGround = [&land](const TileRect& road, int margin) {
        const TileRect ground{road.x - margin, road.y - margin, road.width + 2 * margin, road.height + 2 * margin};
        ground.forEachTile([&land](IPoint tile) {
            const bool isRiver = land.shard().tile(tile).type() == logicType::River;
            if (isRiver && kLand.contains(tile)) land.fill(tile, logicType::Grass);
        });
    };
    IPoint from = kMiddleOfMap;
    for (int bend = 1; bend <= kBends; ++bend) {
        const IPoint to = kMiddleOfMap + (end - kMiddleOfMap) * bend / kBends;
        const TileRect horizontal{std::min(from.x, to.x), from.y, std::abs(to.x - from.x) + 1, 1};
        const TileRect vertical{to.x, std::min(from.y, to.y), 1, std::abs(to.y - from.y) + 1};
        for (const TileRect& road : {horizontal, vertical}) {
            layGround(road, kRoadside);
            land.layRoad(road);
        }
        from = to;
    }
    layGround(end, kAroundEnd);
}

/// Covers the land with woods of three to eleven trees, rocks and bushes.
void growWilderness(Land& land, int numWoods, int numRocks)
{
    for (int wood = 0; wood < numWoods; ++wood) {
        const int numTrees = 3 + land.random(9);
        land.addDeposits(land.randomTile(kInnerLand), logicType::Wood, numTrees, kMapWithoutEdge);
    }
    for (int rock = 0; rock < numRocks; ++rock) {
        const int size = 1 + land.random(Land::kLargestRock);
        const IPoint tile = land.randomTile(kInnerLand);
        land.addRock(tile, size);
    }
    land.grow(kMapWithoutEdge, {.trees = 1, .scrub = 3});
}

}

void makeTown(Shard& shard)
{
    using namespace GameSettings;
    Land land(shard, uint32_t(shard.ShardID));
    land.clear();
    layIsland(land, kCoarseCoast);

    // Legions land on two headlands, barbarians on a third, where their stone circle stands.
    layHeadland(land, {RESOURCE_SHARD_ENTRY_POINT_X, RESOURCE_SHARD_ENTRY_POINT_Y});
    layHeadland(land, {RESOURCE_SHARD_OUTPOST_ENTRY_POINT_X, RESOURCE_SHARD_OUTPOST_ENTRY_POINT_Y});
    layHeadland(land, {RESOURCE_SHARD_BARB_ENTRY_POINT_X, RESOURCE_SHARD_BARB_ENTRY_POINT_Y});
    closeSlits(land);
    land.build(buildingTypes::StoneCircle,
               {RESOURCE_SHARD_STONE_CIRCLE_LOCATION_X, RESOURCE_SHARD_STONE_CIRCLE_LOCATION_Y});
    // Two roads cross in the middle, with the docks beside them.
    land.layRoad({80, 20, 2, 126});
    land.layRoad({20, 80, 122, 2});
    constexpr TileRect kDocks{83, 83, 8, 8};
    land.fill(kDocks, logicType::Grass);
    land.build(buildingTypes::Docks, kDocks.corner(), 1);
    buildColony(shard);

    // Five fields of the town's goods on each side, each with a camp beside it.
    const logicType goods = CommodityToLogicType(ShardIdentifier::getCommodityFromShardID(shard.ShardID));
    constexpr IPoint kFields[] = {{70, 34}, {86, 44}, {66, 56}, {90, 62}, {54, 70}};
    constexpr int kLevelsPerProvince = 4;
    constexpr int kNumLevels = 4;  // of the camps in one town
    const int level = firstLevel(shard, kLevelsPerProvince);
    for (int side = 0; side < 4; ++side)
        for (const IPoint field : kFields) {
            const MapSide mapSide(side);
            for (const IPoint place : squareOf({}, 3))
                land.addDeposit(mapSide.turned({field + place * 3, 2}).corner(), goods);
            const TileRect camp = mapSide.turned({field.x + 10, field.y + 3, kCampSize, kCampSize});
            buildCamp(land, camp, level + land.random(kNumLevels));
        }
    constexpr int kWoods = 60;
    constexpr int kRocks = 60;
    growWilderness(land, kWoods, kRocks);
}

void buildColony(Shard& shard)
{
    constexpr TileRect kColonyGround{72, 83, 7, 7};  // across the road from the docks
    Land land(shard, uint32_t(shard.ShardID));
    land.fill(kColonyGround, logicType::Grass);
    if (const auto colony = land.build(buildingTypes::Colony, kColonyGround.corner(), 1))
        shard.variables().set_VAR2_ColonyBuildingID(int16_t(colony->buildingID));
}

bool settleBarbarians(Shard& shard, IPoint wantedTile, int level)
{
    constexpr int kFarthest = 20;
    Land land(shard, uint32_t(shard.ShardID));
    const PlayerID owner = shard.getOwnerDataXY(wantedTile);
    const auto canSettleAt = [&](IPoint corner) {
        const TileRect rect(corner, kCampSize);
        bool isFree = land.isOpen(rect) &&
                      !isNearBuilding(shard, corner, kCampSize, GameSettings::BARB_ACTIVE_RANGE_RESOURCE_SHARD,
                                      isBuildingResourceShardProductionBuilding) &&
                      std::ranges::all_of(squareOf(corner, kCampSize),
                                          [&](IPoint tile) { return shard.getOwnerDataXY(tile) == owner; });
        if (isFree)  // a legion within the camp's reach couldn't leave
            forEachTileAround(corner + IPoint(1, 1), getHutReach(shard) + kCampSize / 2,
                              [&](IPoint tile) { isFree &= shard.tile(tile).combat() == 0; });
        return isFree;
    };
    removeRuins(shard, wantedTile);  // an earlier camp's; the new one can replace them
    std::optional<IPoint> site;
    if (canSettleAt(wantedTile)) site = wantedTile;
    // Searches larger and larger squares, so that the camp stands close to the wanted tile.
    for (int range = 1; range < kFarthest && !site; range += kCampSize)
        forEachTileAround(wantedTile, range, [&](IPoint tile) {
            if (!site && canSettleAt(tile)) site = tile;
        });
    auto camp = site ? buildCamp(land, {*site, kCampSize}, level) : std::nullopt;
    if (!camp) return false;
    camp->set_turnedOn(false);  // quiet until a player wakes it
    return true;
}

void makeStronghold(Shard& shard)
{
    Land land(shard, uint32_t(shard.ShardID));
    land.clear();
    layIsland(land, kCoarseCoast);

    // The greater circle stands in the middle, and six others along the road on each side.
    land.build(buildingTypes::StoneCircle, kMiddleCircle);
    constexpr IPoint kCircles[] = {{77, 60}, {66, 58}, {88, 56}, {76, 46}, {64, 44}, {96, 44}};
    constexpr int kCircleSize = 6;
    constexpr int kSpawnChance = 20;  // of barbarians, in percent
    constexpr int kLevelsPerProvince = 8;
    constexpr int kNumLevels = 6;  // of the camps in one stronghold
    const int level = firstLevel(shard, kLevelsPerProvince);
    for (int side = 0; side < 4; ++side) {
        const MapSide mapSide(side);
        land.layRoad(mapSide.turned(kStrongholdRoad));
        for (const IPoint circle : kCircles) {
            const TileRect rect = mapSide.turned({circle, kCircleSize});
            if (!land.isOpen(rect)) continue;
            if (auto stones = land.build(buildingTypes::StoneCircle, rect.corner()))
                stones->set_B2_BarbStoneCircleChance(kSpawnChance);
            const TileRect camp = mapSide.turned({circle.x + 1, circle.y - 4, kCampSize, kCampSize});
            buildCamp(land, camp, level + land.random(kNumLevels));
        }
    }
    constexpr int kWoods = 80;
    constexpr int kRocks = 120;
    growWilderness(land, kWoods, kRocks);
}

// ---- Sacred spaces

namespace {

constexpr int kLanesOfASide = 4;
constexpr int kWidthOfALane = 24;

/// Turns a lane's coordinates into the map's. x runs along the coast, y from the coast towards the middle of the map.
TileRect laneToMap(int lane, TileRect rect)
{
    constexpr int kFirstX = 33;
    constexpr int kFirstY = 9;
    rect.x += kFirstX + lane % kLanesOfASide * kWidthOfALane;
    rect.y += kFirstY;
    return MapSide(lane / kLanesOfASide).turned(rect);
}

void buildTreasure(Land& land, int lane, int x, buildingTypes type, int level)
{
    const TileRect rect = laneToMap(lane, {x, 17, kCampSize, kCampSize});
    land.fill(rect, logicType::Grass);
    if (auto treasure = land.build(type, rect.corner(), level)) treasure->set_B4_ArmyID(campArmy(level));
}

/// Lays a lane. Three huts side by side bar the way to two treasures, and a hedge separates the lane from the next one.
void layLane(Land& land, int lane, int level)
{
    constexpr int kNumHutLevels = 4;
    for (int y = 0; y < 22; y += 2) {
        const TileRect hedge = laneToMap(lane, {0, y, 2, 2});
        land.addDeposit(hedge.corner(), logicType::Wood);
    }
    for (const int x : {4, 11, 18}) {
        const TileRect camp = laneToMap(lane, {x, 7, kCampSize, kCampSize});
        buildCamp(land, camp, level + land.random(kNumHutLevels));
    }
    buildTreasure(land, lane, 6, buildingTypes::BarbTreasure1, level + 2);
    buildTreasure(land, lane, 15, buildingTypes::BarbTreasure2, level + 4);
}

}

IPoint entryOfLane(int lane) { return laneToMap(lane, {12, 1, 1, 1}).corner(); }

void makeSacredSpace(Shard& shard)
{
    Land land(shard, uint32_t(shard.updateID));  // looks different each time the sacred space opens
    land.clear();
    layIsland(land, kFineCoast);
    land.build(buildingTypes::StoneCircle, kMiddleCircle);
    constexpr int kWoods = 12;  // around the circle
    constexpr int kTreesOfAWood = 3;
    for (int wood = 0; wood < kWoods; ++wood)
        land.addDeposits(land.randomTile({70, 70, 22, 22}), logicType::Wood, kTreesOfAWood, {69, 69, 24, 24});
    constexpr int kLevelsPerProvince = 4;
    const int level = firstLevel(shard, kLevelsPerProvince);
    for (int lane = 0; lane < kLanesOfASacredSpace; ++lane) layLane(land, lane, level);
    land.grow(kMapWithoutEdge, {.scrub = 6});
}
