#include "model/layer/BlockingCircles.h"

#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/layer/GridSpread.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"

namespace {

/// `reach` is measured from the building's sides; 0 = the building has none.
BlockingCircle circleOf(const Building& building, int reach, bool aiTarget)
{
    const IPoint centre = centreOf(building);
    return {.radius = reach > 0 ? reach + getBuildingSize(building.Type()) / 2 : 0,
            .x = centre.x,
            .y = centre.y,
            .aiTarget = aiTarget};
}

/// Returns the direction in which a forum's road leaves the city. The city centre covers the tiles 55 to 106. The
/// ground around it is divided into four rectangles, one for each direction, like the blades of a windmill.
Dircs sideOf(const Building& forum)
{
    if (forum.X() <= 104 && forum.Y() <= 54) return Dircs::North;
    if (forum.X() >= 56 && forum.Y() >= 106) return Dircs::South;
    return forum.X() > 54 || forum.Y() < 56 ? Dircs::East : Dircs::West;
}

/// Returns the tile of the forum's road at a distance from the forum's centre.
IPoint outwards(const Building& forum, int distance) { return centreOf(forum) + stepOf(sideOf(forum)) * distance; }

// Distances from the centre of a forum along its road out of the city.
constexpr int kToEntry = 42;
constexpr int kToArch = 44;
constexpr int kToRoadEnd = 48;

}

BlockingCircle circleOf(const EPtr& army)
{
    return {.radius = army.BlockingRadius(), .x = army.E2_X(), .y = army.E2_Y(), .aiTarget = isBarbarian(army)};
}

BlockingCircle circleOf(const Building& building)
{
    if (building.B1_FortDestroyed()) return {};  // until its repair all legions can enter
    return circleOf(building, isForum(building.Type()) ? kForumReach : building.B1_BlockingRadius(),
                    /*aiTarget=*/false);
}

void markTiles(std::array<bool, ShardLayout::kNumTiles>& layer, const BlockingCircle& circle)
{
    const IPoint centre(circle.x, circle.y);
    forEachTileAround(centre, circle.radius, [&](IPoint tile) {
        if (isWithin(tile, centre, circle.radius)) layer[tileIndexOf(tile)] = true;
    });
}

std::vector<BlockingCircle> getMovementBlockingCircles(const Shard& shard, const EPtr& moving, bool attackCityMode,
                                                       int& limitedZone)
{
    constexpr int kLongestMove = 21;
    const bool isSacred = ShardIdentifier::isSacredSpaceShard(shard.ShardID);
    limitedZone = getLegionZone(shard, tileOf(moving), attackCityMode);
    const bool isLimited = limitedZone != kAllZones;
    const Zones zones(shard);
    BuildingSet seen;
    std::vector<BlockingCircle> circles;

    forEachTileAround(tileOf(moving), getLargestBlockingRadius() + kLongestMove, [&](IPoint tile) {
        // In cities, armies outside of the area count, too: attackers may march along the city's border.
        const auto entity = entityOn(shard, tile);
        if (entity && (!isSacred || zones[tile] == limitedZone) && can2EntitiesFight(shard, moving, *entity))
            circles.push_back(circleOf(*entity));
        if (!isLegion(moving) || (isLimited && zones[tile] != limitedZone)) return;
        const auto building = unseenBuildingOn(shard, tile, seen);
        if (!building) return;
        const BuildingTarget target = canEntityAttackBuilding(shard, moving, *building, /*ignoreAttackerHPS=*/true);
        if (target.canAttack) circles.push_back(circleOf(*building, target.blockingRadius, target.aiBuilding));
    });
    return circles;
}

std::vector<BlockingCircle> getRelevantBlockingCircles(const Shard& shard, const EPtr& moving, int limitedZone,
                                                       IPoint base)
{
    const IPoint position = base.isTile() ? base : tileOf(moving);
    const auto items = getItemsInReach(shard, moving, limitedZone, position, /*ignoreDeadLegion=*/true);
    std::vector<BlockingCircle> circles;
    for (const EPtr& army : items.attackableEntities) circles.push_back(circleOf(army));
    for (const Building& building : items.attackableBuildings) {
        const BuildingTarget target = canEntityAttackBuilding(shard, moving, building, /*ignoreAttackerHPS=*/true);
        circles.push_back(circleOf(building, target.blockingRadius, target.aiBuilding));
    }
    return circles;
}

bool canLegionExitCity(const Shard& shard, const Building& forum) { return !isBarbHutPresentInZone(shard, forum); }

IPoint getCityEntryExitLocation(const Building& forum, bool archLocation)
{
    return outwards(forum, archLocation ? kToArch : kToEntry);
}

std::vector<IPoint> getCityEntryExitRoadTiles(const Building& forum)
{
    // The entry, and the last three tiles of the road.
    return {outwards(forum, kToEntry), outwards(forum, kToRoadEnd - 2), outwards(forum, kToRoadEnd - 1),
            outwards(forum, kToRoadEnd)};
}

// Unused part of the agreed interface:

std::vector<BlockingCircle> getLegionExitBlockingCircles(const Shard& shard, IPoint centre)
{
    const Zones zones(shard);
    const int zone = zones[centre];
    BuildingSet seen;
    std::vector<BlockingCircle> circles;
    forEachTileAround(centre, kToArch, [&](IPoint tile) {
        const auto building = zones[tile] == zone ? unseenBuildingOn(shard, tile, seen) : std::nullopt;
        if (!building || !isBarbBuilding(building->Type())) return;
        circles.push_back(circleOf(*building, kHutReach, /*aiTarget=*/true));
    });
    return circles;
}

std::vector<BlockingCircle> getFortBlockingCircles(const Shard& shard, const Building& fort)
{
    std::vector<BlockingCircle> circles;
    for (const Building& building : shard.getPlayerBuildings(fort.Player())) {
        if (!hasBlockingRadius(building.Type()) || building.B1_FortDestroyed()) continue;
        circles.push_back(circleOf(building));
        circles.back().friendly = true;
    }
    return circles;
}

bool spreadForLegionExit(LayerData& data, const Shard& shard, IPoint from, IPoint to,
                         const std::vector<BlockingCircle>& circles)
{
    constexpr int kMaxSteps = 150;
    data.clientChainBlockingLayer.fill(false);
    for (const BlockingCircle& circle : circles) markTiles(data.clientChainBlockingLayer, circle);
    const Zones zones(shard);
    return spreadFrom(data, {&from, 1}, kClockwise, kMaxSteps,
                      [&](const GridNode&, IPoint tile, int tileIndex) {
                          if (tile == to) return Step::Found;
                          return !data.clientChainBlockingLayer[tileIndex] && zones[tileIndex] == zones[from]
                                     ? Step::Enter
                                     : Step::Skip;
                      })
        .has_value();
}
