#include "model/city/BuildingPlacement.h"
#include "model/layer/Combat.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "world/maker/CityMaker.h"
#include "world/maker/Quarter.h"

#include <algorithm>
#include <cstdlib>

namespace {

// The army of a camp is a map's ID: 400 for a hut of level 1, 4 more for each further level.
int campArmy(int level) { return 400 + std::clamp(level - 1, 0, 49) * 4; }

buildingTypes hallOfLevel(int level)
{
    return buildingTypes(toInt(buildingTypes::BarbHall1) + std::clamp(level, 1, 48) - 1);
}

void buildCamp(Land& land, int x, int y, int level)
{
    if (!land.isOpen({x, y, 3, 3})) return;
    if (auto camp = land.build(hallOfLevel(level), x, y, level)) camp->set_B4_ArmyID(campArmy(level));
}

constexpr Plot kWholeLand{1, 1, 160, 160};  // without the edge of the map
constexpr int kFirstCoast = 4, kLastCoast = 157;

/// Fills water that is only one tile wide along the coast.
void closeSlits(Land& land)
{
    const auto isWater = [&land](int x, int y) { return land.shard().tile(x, y).type() == logicType::River; };
    for (int pass = 0; pass < 2; ++pass)
        for (int y = kFirstCoast; y <= kLastCoast; ++y)
            for (int x = kFirstCoast; x <= kLastCoast; ++x)
                if (isWater(x, y) &&
                    ((!isWater(x - 1, y) && !isWater(x + 1, y)) || (!isWater(x, y - 1) && !isWater(x, y + 1))))
                    land.fill({x, y, 1, 1}, logicType::Grass);
}

/// Lays the land of the shard's areas, with bays and headlands that belong to no area, and the sea around it. `step` is
/// the size in tiles of the coast's steps: where areas are cut diagonally, single tiles would look like a saw.
void layIsland(Land& land, int step)
{
    const Shard& shard = land.shard();
    const auto isLand = [&shard, step](int x, int y) {
        for (const int dy : {0, step - 1})
            for (const int dx : {0, step - 1})
                if (getOwnerDataXY(shard.ShardID, x / step * step + dx, y / step * step + dy, shard.provinceLevel) != 0)
                    return true;
        return false;
    };
    for (int y = 1; y < ShardLayout::kMapHeight - 1; ++y)
        for (int x = 1; x < ShardLayout::kMapWidth - 1; ++x) {
            bool isBeach = false;
            for (int dy = -1; dy <= 1; ++dy)
                for (int dx = -1; dx <= 1; ++dx) isBeach |= isLand(x + dx, y + dy);
            if (!isBeach) land.fill({x, y, 1, 1}, logicType::River);
        }

    for (int i = 0; i < 1500; ++i) {
        const int x = 6 + land.random(150);
        const int y = 6 + land.random(150);
        const int radius = 1 + land.random(4);
        if (shard.tile(x, y).type() != logicType::River || !(isLand(x - radius, y) || isLand(x + radius, y))) continue;
        for (int dy = -radius; dy <= radius; ++dy)
            for (int dx = -radius; dx <= radius; ++dx)
                if (dx * dx + dy * dy <= radius * radius + 1) land.fill({x + dx, y + dy, 1, 1}, logicType::Grass);
    }
    closeSlits(land);
    // Three tiles along the edge stay water, which continues into the haze.
    constexpr int kRim = kFirstCoast - 1;
    constexpr int kLength = ShardLayout::kMapWidth - 2;
    for (const Plot& side : {Plot{1, 1, kLength, kRim}, Plot{1, kLastCoast + 1, kLength, kRim},
                             Plot{1, 1, kRim, kLength}, Plot{kLastCoast + 1, 1, kRim, kLength}})
        land.fill(side, logicType::River);
}

/// Lays land out to a tile in the sea, with a winding road from the middle.
void layHeadland(Land& land, IPoint end)
{
    constexpr IPoint kMiddle{81, 81};
    constexpr int kBends = 4;
    const auto layGround = [&land](const Plot& around, int width) {
        const int left = std::max(around.x - width, kFirstCoast);
        const int top = std::max(around.y - width, kFirstCoast);
        for (int y = top; y < std::min(around.y + around.height + width, kLastCoast + 1); ++y)
            for (int x = left; x < std::min(around.x + around.width + width, kLastCoast + 1); ++x)
                if (land.shard().tile(x, y).type() == logicType::River) land.fill({x, y, 1, 1}, logicType::Grass);
    };
    IPoint before = kMiddle;
    for (int bend = 1; bend <= kBends; ++bend) {
        const IPoint at{kMiddle.x + (end.x - kMiddle.x) * bend / kBends,
                        kMiddle.y + (end.y - kMiddle.y) * bend / kBends};
        const Plot across{std::min(before.x, at.x), before.y, std::abs(at.x - before.x) + 1, 1};
        const Plot along{at.x, std::min(before.y, at.y), 1, std::abs(at.y - before.y) + 1};
        for (const Plot& leg : {across, along}) {
            layGround(leg, 5);
            land.layRoad(leg);
        }
        before = at;
    }
    layGround({end.x, end.y, 1, 1}, 9);
}

void growWoods(Land& land, int woods, int rocks)
{
    for (int i = 0; i < woods; ++i)
        land.addGrove(4 + land.random(150), 4 + land.random(150), logicType::Wood, 3 + land.random(9), kWholeLand);
    for (int i = 0; i < rocks; ++i) land.addRock(4 + land.random(150), 4 + land.random(150), 1 + land.random(4));
    land.grow(kWholeLand, 0, 1, 3);
}

}

void makeTown(Shard& shard)
{
    using namespace GameSettings;
    Land land(shard, uint32_t(shard.ShardID));
    land.clear();
    layIsland(land, 8);

    // Legions land on two headlands, barbarians on a third, where their stone circle stands.
    layHeadland(land, {RESOURCE_SHARD_ENTRY_POINT_X, RESOURCE_SHARD_ENTRY_POINT_Y});
    layHeadland(land, {RESOURCE_SHARD_OUTPOST_ENTRY_POINT_X, RESOURCE_SHARD_OUTPOST_ENTRY_POINT_Y});
    layHeadland(land, {RESOURCE_SHARD_BARB_ENTRY_POINT_X, RESOURCE_SHARD_BARB_ENTRY_POINT_Y});
    closeSlits(land);
    land.build(buildingTypes::StoneCircle, RESOURCE_SHARD_STONE_CIRCLE_LOCATION_X,
               RESOURCE_SHARD_STONE_CIRCLE_LOCATION_Y);
    land.layRoad({80, 20, 2, 126});
    land.layRoad({20, 80, 122, 2});

    land.fill({83, 83, 8, 8}, logicType::Grass);
    land.build(buildingTypes::Docks, 83, 83, 1);
    buildColony(shard);

    // Five fields of the town's goods on each side, each with a camp beside it.
    const logicType goods = CommodityToLogicType(ShardIdentifier::getCommodityFromShardID(shard.ShardID));
    constexpr IPoint kFields[] = {{70, 34}, {86, 44}, {66, 56}, {90, 62}, {54, 70}};
    const int level = std::max(shard.provinceLevel, 1) * 4;
    for (int side = 0; side < 4; ++side)
        for (const IPoint field : kFields) {
            const Quarter quarter(side);
            for (int row = 0; row < 3; ++row)
                for (int column = 0; column < 3; ++column) {
                    const Plot plot = quarter({field.x + column * 3, field.y + row * 3, 2, 2});
                    land.addDeposit(plot.x, plot.y, goods);
                }
            const Plot camp = quarter({field.x + 10, field.y + 3, 3, 3});
            buildCamp(land, camp.x, camp.y, level + land.random(4));
        }
    growWoods(land, 60, 60);
}

void buildColony(Shard& shard)
{
    constexpr Plot kBeyondTheRoad{72, 83, 7, 7};  // seen from the docks
    Land land(shard, uint32_t(shard.ShardID));
    land.fill(kBeyondTheRoad, logicType::Grass);
    if (const auto colony = land.build(buildingTypes::Colony, kBeyondTheRoad.x, kBeyondTheRoad.y, 1))
        shard.variables().set_VAR2_ColonyBuildingID(int16_t(colony->buildingID));
}

/// Returns whether a plot is too close to a production building for a barbarian camp.
static bool isNearProduction(const Shard& town, const Plot& plot)
{
    constexpr int kDistance = 7;
    for (int id = ShardLayout::kNumPlayerSlots + 1; id < town.buildingScanEnd(); ++id) {
        const Building building = *town.getBuildingPtr(id);
        if (!building.exists() || !isBuildingResourceShardProductionBuilding(building.Type())) continue;
        const int size = getBuildingSize(building.Type());
        const int x = building.X();
        const int y = building.Y();
        if (plot.x < x + size + kDistance && x < plot.x + plot.width + kDistance && plot.y < y + size + kDistance &&
            y < plot.y + plot.height + kDistance)
            return true;
    }
    return false;
}

bool settleBarbarians(Shard& shard, IPoint near, int level)
{
    constexpr int kSize = 3;
    constexpr int kFarthest = 20;
    constexpr int kReach = 6;
    Land land(shard, uint32_t(shard.updateID));
    const PlayerID suburb = shard.getOwnerDataXY(near.x, near.y);
    const auto canSettleAt = [&](IPoint place) {
        const Plot plot{place.x, place.y, kSize, kSize};
        bool isFree = land.isOpen(plot) && !isNearProduction(shard, plot);
        for (int i = 0; isFree && i < kSize * kSize; ++i)
            isFree = shard.getOwnerDataXY(place.x + i % kSize, place.y + i / kSize) == suburb;
        if (isFree)  // a legion within its reach would be attacked
            forEachTileAround({place.x + 1, place.y + 1}, kReach,
                              [&](IPoint tile) { isFree &= shard.tile(tile.x, tile.y).combat() == 0; });
        return isFree;
    };
    removeRuins(shard, near.x, near.y);  // the place of the old camp is preferred
    std::optional<IPoint> at;
    if (canSettleAt(near)) at = near;
    for (int range = 1; range < kFarthest && !at; range += kSize)
        forEachTileAround(near, range, [&](IPoint tile) {
            if (!at && canSettleAt(tile)) at = tile;
        });
    auto camp = at ? land.build(hallOfLevel(level), at->x, at->y, level) : std::nullopt;
    if (!camp) return false;
    camp->set_turnedOn(false);  // quiet until a player wakes it
    camp->set_B4_ArmyID(campArmy(level));
    return true;
}

void makeStronghold(Shard& shard)
{
    Land land(shard, uint32_t(shard.ShardID));
    land.clear();
    layIsland(land, 8);

    // The greater circle stands in the middle, and six others along the road on each side.
    land.build(buildingTypes::StoneCircle, 78, 78);
    constexpr IPoint kCircles[] = {{77, 60}, {66, 58}, {88, 56}, {76, 46}, {64, 44}, {96, 44}};
    const int level = std::max(shard.provinceLevel, 1) * 8;
    for (int side = 0; side < 4; ++side) {
        const Quarter quarter(side);
        land.layRoad(quarter({74, 14, 1, 60}));
        for (const IPoint circle : kCircles) {
            const Plot plot = quarter({circle.x, circle.y, 6, 6});
            if (!land.isOpen(plot)) continue;
            if (auto stones = land.build(buildingTypes::StoneCircle, plot.x, plot.y))
                stones->set_B2_BarbStoneCircleChance(20);
            const Plot camp = quarter({circle.x + 1, circle.y - 4, 3, 3});
            buildCamp(land, camp.x, camp.y, level + land.random(6));
        }
    }
    growWoods(land, 80, 120);
}

// ---- Sacred spaces

namespace {

constexpr int kLanesOfASide = 4, kWidthOfALane = 24;

/// Returns a plot of a lane on the map. x runs along the sea behind the lane, y from there towards the middle.
Plot inLane(int lane, Plot plot)
{
    constexpr int kFirstX = 33;
    constexpr int kFirstY = 9;
    plot.x += kFirstX + lane % kLanesOfASide * kWidthOfALane;
    plot.y += kFirstY;
    return Quarter(lane / kLanesOfASide)(plot);
}

void buildTreasure(Land& land, int lane, int x, buildingTypes type, int level)
{
    const Plot plot = inLane(lane, {x, 17, 3, 3});
    land.fill(plot, logicType::Grass);
    if (auto treasure = land.build(type, plot.x, plot.y, level)) treasure->set_B4_ArmyID(campArmy(level));
}

/// Lays a lane. Three huts side by side bar the way to the treasure, and a hedge separates the lane from the next one.
void layLane(Land& land, int lane, int level)
{
    for (int y = 0; y < 22; y += 2) {
        const Plot hedge = inLane(lane, {0, y, 2, 2});
        land.addDeposit(hedge.x, hedge.y, logicType::Wood);
    }
    for (const int x : {4, 11, 18}) {
        const Plot camp = inLane(lane, {x, 7, 3, 3});
        buildCamp(land, camp.x, camp.y, level + land.random(4));
    }
    buildTreasure(land, lane, 6, buildingTypes::BarbTreasure1, level + 2);
    buildTreasure(land, lane, 15, buildingTypes::BarbTreasure2, level + 4);
}

}

IPoint entryOfLane(int lane)
{
    const Plot entry = inLane(lane, {12, 1, 1, 1});
    return {entry.x, entry.y};
}

void makeSacredSpace(Shard& shard)
{
    Land land(shard, uint32_t(shard.updateID));
    land.clear();
    layIsland(land, 1);
    land.build(buildingTypes::StoneCircle, 78, 78);
    for (int i = 0; i < 12; ++i)
        land.addGrove(70 + land.random(22), 70 + land.random(22), logicType::Wood, 3, {69, 69, 24, 24});
    const int level = std::max(shard.provinceLevel, 1) * 4;
    for (int lane = 0; lane < 4 * kLanesOfASide; ++lane) layLane(land, lane, level);
    land.grow(kWholeLand, 0, 0, 6);
}
