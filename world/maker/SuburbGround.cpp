#include "model/actions/NewHome.h"
#include "model/city/Threats.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "world/maker/CityMaker.h"
#include "world/maker/MapSide.h"

#include <array>

namespace {

constexpr int kLeftOfFirstSuburb = 8;
constexpr int kSuburbTop = 8;
constexpr int kSuburbWidth = 24;
constexpr int kSuburbHeight = 47;
constexpr int kForumOffset = 11;  // from the suburb's left edge; the road runs through the forum's middle
constexpr int kForumTop = 48;
constexpr TileRect kMainRoad{kForumOffset + 1, 7, 1, 48};

constexpr TileRect kStartingGround{5, 30, 15, 21};  // kept open for a settler's forum and first buildings
/// Also kept open on the newcomers' island, where the guide's lessons need room along the ring road.
constexpr TileRect kGuidesGround{10, 51, 12, 4};

/// Returns how many ordinary suburbs a plot is wide: 1, in Rome 2.
int suburbsPerPlot(int64_t cityShardID) { return ShardLayout::kNumPlayerSlots / countPlots(cityShardID); }

/// Removes all that the previous resident has left. Legions that are passing through stay.
void clear(Land& land, int plot)
{
    Shard& shard = land.shard();
    removeGuidesBarbarians(shard, forumTile(shard.ShardID, plot));
    suburbToMap(shard.ShardID, plot, wholeSuburb(shard.ShardID)).forEachTile([&](IPoint at) {
        Tile tile = shard.tile(at);
        if (tile.building() > 0) shard.getBuildingPtr(tile.building())->Clear();
        tile.set_building(0);
        tile.set_memory(0);
        tile.set_data(0);
        tile.set_type(logicType::Grass);
    });
}

/// Distributes ore, stone and trees, and leaves room for the first buildings, the camps and passing legions.
void plant(Land& land, int plot)
{
    Shard& shard = land.shard();
    const auto toMap = [&](const TileRect& rect) { return suburbToMap(shard.ShardID, plot, rect); };
    const TileRect suburb = wholeSuburb(shard.ShardID);  // in its own coordinates
    const TileRect suburbOnMap = toMap(suburb);
    // While everything else grows, ground that must stay open is marked as Star, which finished cities don't have.
    std::vector<TileRect> openGrounds{toMap(kStartingGround)};
    append(openGrounds, partOfEach(kCampGrounds, toMap));
    if (ShardIdentifier::isFeedInShard(shard.ShardID))
        append(openGrounds, partOfEach(std::array{kGuidesGround, kGuidesCampGround}, toMap));
    suburbOnMap.forEachTile([&](IPoint tile) {
        if (shard.tile(tile).combat() != 0) openGrounds.push_back(tile);
    });
    const auto replaceOnOpenGrounds = [&](logicType from, logicType to) {
        for (const TileRect& rect : openGrounds)
            rect.forEachTile([&](IPoint tile) {
                if (shard.tile(tile).type() == from) shard.tile(tile).set_type(to);
            });
    };
    replaceOnOpenGrounds(logicType::Grass, logicType::Star);

    constexpr struct {
        logicType kind;
        int x;
        int y;
        int numDeposits;
    } kDepositGroups[] = {
        {logicType::Iron, 14, 24, 1},  {logicType::Iron, 8, 17, 1},   {logicType::Iron, 20, 15, 1},
        {logicType::Clay, 2, 34, 1},   {logicType::Clay, 8, 25, 1},   {logicType::Clay, 21, 23, 1},
        {logicType::Clay, 2, 45, 1},   {logicType::Stone, 20, 33, 3}, {logicType::Stone, 3, 27, 4},
        {logicType::Stone, 15, 11, 3}, {logicType::Wood, 3, 20, 10},  {logicType::Wood, 18, 12, 12},
        {logicType::Wood, 6, 11, 14},  {logicType::Wood, 21, 27, 8},  {logicType::Wood, 1, 40, 7},
        {logicType::Wood, 21, 42, 8},  {logicType::Wood, 21, 50, 4},  {logicType::Wood, 1, 50, 4},
    };
    const int numSuburbs = suburbsPerPlot(shard.ShardID);
    for (const auto& [kind, x, y, numDeposits] : kDepositGroups)
        for (int copy = 0; copy < numSuburbs; ++copy) {
            // Spread over the plot's width, and moved by a few tiles so that suburbs differ.
            const int shiftedX = suburb.x + x * numSuburbs + land.random(3 * numSuburbs) - 1;
            const int shiftedY = y + land.random(5) - 2;
            land.addDeposits(toMap({shiftedX, shiftedY, 2, 2}).corner(), kind, numDeposits, suburbOnMap);
        }
    constexpr int kRocks = 4;
    constexpr int kLargest = 2;  // smaller than the rocks outside suburbs
    for (int rock = 0; rock < kRocks * numSuburbs; ++rock) {
        const int size = 1 + land.random(kLargest);
        const IPoint tile = land.randomTile(
            {suburbOnMap.x, suburbOnMap.y, suburbOnMap.width - kLargest, suburbOnMap.height - kLargest});
        land.addRock(tile, size);
    }
    land.grow(suburbOnMap, {.trees = 1, .scrub = 4});
    replaceOnOpenGrounds(logicType::Star, logicType::Grass);
}

}

TileRect wholeSuburb(int64_t cityShardID)
{
    const int width = suburbsPerPlot(cityShardID) * kSuburbWidth;
    return {(kSuburbWidth - width) / 2, kSuburbTop, width, kSuburbHeight};
}

TileRect suburbToMap(int64_t cityShardID, int plot, TileRect rect)
{
    const int numSuburbs = suburbsPerPlot(cityShardID);
    const int plotsPerSide = 4 / numSuburbs;
    const int side = (plot - 1) / plotsPerSide;
    const int indexOnSide = (plot - 1) % plotsPerSide;
    const int fromLeft = side < 2 ? indexOnSide : plotsPerSide - 1 - indexOnSide;  // south and west count backwards
    const int leftOnMap = kLeftOfFirstSuburb + fromLeft * numSuburbs * kSuburbWidth;
    const int leftInSuburb = wholeSuburb(cityShardID).x;  // the same edge in the suburb's coordinates
    rect.x += leftOnMap - leftInSuburb;
    return MapSide(side).turned(rect);
}

IPoint forumTile(int64_t cityShardID, int plot)
{
    return suburbToMap(cityShardID, plot, {kForumOffset, kForumTop, 3, 3}).corner();
}

IPoint forumCentre(int64_t cityShardID, int plot) { return forumTile(cityShardID, plot) + IPoint(1, 1); }

void laySuburbGround(Shard& shard, int plot)
{
    Land land(shard, seedOfSuburb(shard.ShardID, plot));
    clear(land, plot);
    land.layRoad(suburbToMap(shard.ShardID, plot, kMainRoad));
    plant(land, plot);
}
