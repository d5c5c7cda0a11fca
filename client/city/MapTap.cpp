#include "client/city/MapTap.h"

#include "base/Find.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"

#include <ranges>
#include <vector>

namespace {

/// Stone circles of a sacred space can't be tapped, unless the rules name them as clickable.
bool isClickable(const Shard& shard, const Building& building)
{
    const bool isSacredCircle = IsStoneCircle(building.Type()) && ShardIdentifier::isSacredSpaceShard(shard.ShardID);
    return !isSacredCircle || isCentreClickableBuilding(building.Type());
}

/// Taps on scrub and ruins count only on the player's own ground. In strongholds and sacred spaces, taps on scrub never
/// count.
bool isIgnored(const Shard& shard, const CityViewer& viewer, IPoint tile)
{
    const logicType type = shard.tile(tile).type();
    if (type != logicType::RuinAnchor && type != logicType::Scrub) return false;
    const bool isOwnGround = viewer.is(shard.getOwnerDataXY(tile));
    return !isOwnGround || (type == logicType::Scrub && !ShardIdentifier::isPlayerShard(shard.ShardID));
}

/// Roads that belong to the city itself can't be removed.
bool canBeCleared(const Shard& shard, const CityViewer& viewer, IPoint tile)
{
    const logicType type = shard.tile(tile).type();
    return type == logicType::RuinAnchor || type == logicType::Scrub || isRemovableRoad(shard, viewer.player, tile);
}

/// The player's own building takes precedence over everything in front of it, and the player's ground over a
/// neighbour's building. A barbarian hut on the player's ground can be tapped, too, so that the player sees what it is.
MapTap readTapInCity(const Shard& shard, const CityViewer& viewer, std::span<const IPoint> touched)
{
    const auto hits = allWhere(touched, [&](IPoint tile) { return !isIgnored(shard, viewer, tile); });
    if (hits.empty()) return {};

    const auto isOnOwnGround = [&](IPoint tile) { return viewer.is(shard.getOwnerDataXY(tile)); };
    const auto hasOwnBuilding = [&](IPoint tile) {
        const auto building = buildingOn(shard, tile);
        return building && viewer.is(building->Player());
    };
    const auto isHutOnOwnGround = [&](IPoint tile) {
        const auto building = buildingOn(shard, tile);
        return building && isBarbBuilding(building->Type()) && isOnOwnGround(tile);
    };
    const auto tapGround = [&](IPoint tile) {
        return canBeCleared(shard, viewer, tile) ? MapTap{MapTap::Clearable, tile} : MapTap{};
    };
    const auto tapBuilding = [&](IPoint tile) {
        const auto building = buildingOn(shard, tile);
        const bool isTarget = building && isClickable(shard, *building);
        return isTarget ? MapTap{MapTap::Building, tile, building->buildingID} : tapGround(tile);
    };

    if (const auto* tile = findWhere(hits, hasOwnBuilding)) return tapBuilding(*tile);
    if (const auto* tile = findWhere(hits, isHutOnOwnGround)) return tapBuilding(*tile);
    // Pictures rise from their tiles, so the ground under the finger belongs to the hindmost tile.
    const auto* hindmost = findWhere(hits | std::views::reverse, isOnOwnGround);
    return hindmost ? tapGround(*hindmost) : tapBuilding(hits.front());
}

MapTap readTapInTown(const Shard& shard, std::span<const IPoint> hits, bool canBuild)
{
    const IPoint tile = hits.front();
    const auto building = buildingOn(shard, tile);
    if (building && (canBuild || IsStoneCircle(building->Type())))
        return {MapTap::Building, tile, building->buildingID};
    if (canBuild && shard.tile(tile).type() == logicType::Scrub) return {MapTap::Clearable, tile};
    return {};
}

}

bool canOnlyLook(const Shard& shard, const CityViewer& viewer, bool canBuildInTown)
{
    if (ShardIdentifier::isResourceShard(shard.ShardID)) return !canBuildInTown;
    return ShardIdentifier::isPlayerShard(shard.ShardID) && shard.findForum(viewer.player) == 0;
}

MapTap readTap(const Shard& shard, const CityViewer& viewer, std::span<const IPoint> hits, IPoint bubble,
               bool canBuildInTown)
{
    const int64_t id = shard.ShardID;
    if (ShardIdentifier::isResourceShard(id))
        return hits.empty() ? MapTap{} : readTapInTown(shard, hits, canBuildInTown);
    const bool isCity = ShardIdentifier::isPlayerShard(id);
    if (!isCity && !ShardIdentifier::isBarbarianStrongholdShard(id) && !ShardIdentifier::isSacredSpaceShard(id))
        return {};
    if (canOnlyLook(shard, viewer, canBuildInTown)) return {};
    if (bubble.isTile()) return {MapTap::Commodity, bubble, shard.tile(bubble).building()};
    return hits.empty() ? MapTap{} : readTapInCity(shard, viewer, hits);
}
