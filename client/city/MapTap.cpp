#include "client/city/MapTap.h"

#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"

#include <vector>

namespace {

bool isClickable(const Shard& shard, const Building& building)
{
    return !IsStoneCircle(building.Type()) || !ShardIdentifier::isSacredSpaceShard(shard.ShardID) ||
           isCentreClickableBuilding(building.Type());
}

/// Scrub and ruins on ground that isn't the player's can't be tapped.
bool isForeignScrubOrRuin(const Shard& shard, const CityViewer& viewer, IPoint tile)
{
    const logicType type = shard.tile(tile.x, tile.y).type();
    if (type != logicType::RuinAnchor && type != logicType::Scrub) return false;
    const bool isOwnGround = viewer.player != PlayerID::Nobody && shard.getOwnerDataXY(tile.x, tile.y) == viewer.player;
    return !isOwnGround || (type == logicType::Scrub && !ShardIdentifier::isPlayerShard(shard.ShardID));
}

/// Roads that belong to the city itself can't be removed.
bool canBeCleared(const Shard& shard, const CityViewer& viewer, IPoint tile)
{
    const logicType type = shard.tile(tile.x, tile.y).type();
    if (type == logicType::Road1)
        return shard.getOwnerDataXY(tile.x, tile.y) == viewer.player &&
               isRoadTileDeletable(tile.x, tile.y,
                                   ShardIdentifier::getType(shard.ShardID) == ShardType::PLAYER_LEVEL_5_ROME);
    return type == logicType::RuinAnchor || type == logicType::Scrub;
}

/// The player's own building takes precedence over everything in front of it, and the player's ground over a
/// neighbour's building. Huts on that ground are chosen, too, so that the player can see what they are.
MapTap readTapInCity(const Shard& shard, const CityViewer& viewer, std::span<const IPoint> touched)
{
    std::vector<IPoint> hits(touched.begin(), touched.end());
    std::erase_if(hits, [&](IPoint tile) { return isForeignScrubOrRuin(shard, viewer, tile); });
    if (hits.empty()) return {};
    const auto isViewer = [&](PlayerID player) { return player != PlayerID::Nobody && player == viewer.player; };
    IPoint chosen = IPoint::minusOne();
    IPoint hut = IPoint::minusOne();
    bool isOwnBuilding = false;
    for (IPoint tile : hits) {
        const auto building = getMapBuildingPtrXY(shard, tile.x, tile.y);
        if (building && building->exists() && isViewer(building->Player())) {
            chosen = tile;
            isOwnBuilding = true;
            break;
        }
        if (!isViewer(shard.getOwnerDataXY(tile.x, tile.y))) continue;
        chosen = tile;
        if (hut == IPoint::minusOne() && building && building->exists() && isBarbBuilding(building->Type())) hut = tile;
    }
    const bool isHut = !isOwnBuilding && hut != IPoint::minusOne();
    if (isHut) chosen = hut;
    const bool isOwnGround = chosen != IPoint::minusOne() && !isOwnBuilding && !isHut;
    if (chosen == IPoint::minusOne()) chosen = hits.front();
    if (const auto building = getMapBuildingPtrXY(shard, chosen.x, chosen.y);
        !isOwnGround && building && building->exists() && isClickable(shard, *building))
        return {MapTap::Building, chosen, building->buildingID};
    if (canBeCleared(shard, viewer, chosen)) return {MapTap::RoadScrubRuin, chosen};
    return {};
}

MapTap readTapInTown(const Shard& shard, std::span<const IPoint> hits, bool canBuild)
{
    const IPoint tile = hits.front();
    const auto building = getMapBuildingPtrXY(shard, tile.x, tile.y);
    if (building && building->exists() && (canBuild || IsStoneCircle(building->Type())))
        return {MapTap::Building, tile, building->buildingID};
    if (canBuild && shard.tile(tile.x, tile.y).type() == logicType::Scrub) return {MapTap::RoadScrubRuin, tile};
    return {};
}

}

bool isGuest(const Shard& shard, const CityViewer& viewer, bool canBuildInTown)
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
    if (isGuest(shard, viewer, canBuildInTown)) return {};
    if (bubble != IPoint::minusOne()) return {MapTap::Commodity, bubble, shard.tile(bubble.x, bubble.y).building()};
    return hits.empty() ? MapTap{} : readTapInCity(shard, viewer, hits);
}
