/*
 * Finds a building place by trying the wished one first and then spreading outwards over the map
 * until a tile passes the checks of ground, owner and `fits`. Tiles are tested as south-west
 * corners, but `fits` and the caller get north-west ones.
 */
#include "client/city/PlacementSearch.h"

#include "model/layer/GridSpread.h"
#include "model/rules/ShardIdentifier.h"

#include <memory>

std::optional<IPoint> findClosestValidPlacement(const Shard& shard, PlayerID player, IPoint southWest, int size,
                                                logicType wanted, const std::function<bool(IPoint northWest)>& fits)
{
    const bool isTown = ShardIdentifier::isResourceShard(shard.ShardID);  // players own no ground in a town
    if (!isTown && (player == PlayerID::Nobody || shard.findForum(player) == 0)) return {};
    // y grows southwards: with size 3, the south-west tile (10, 12) gives (10, 10).
    const auto northWestOf = [size](IPoint tile) { return tile - IPoint(0, size - 1); };
    if (Shard::isOnMap(southWest) && fits(northWestOf(southWest))) return northWestOf(southWest);

    std::optional<IPoint> place;
    const auto layers = std::make_unique<LayerData>();
    spreadFrom(*layers, {&southWest, 1}, kAllDirections, kNoLimit, [&](const GridNode&, IPoint tile, int tileIndex) {
        const logicType type = typeAt(shard, tileIndex);
        if (!isUsable(type) || layers->isReachedByLast(tileIndex)) return Step::Skip;
        const bool isGround = type == wanted || type == logicType::Grass || isRuin(type);
        const bool isOwn = isTown || shard.getOwnerDataXY(tile) == player;
        // Unsuitable ground is still entered, so that the search can reach places beyond it.
        if (!isGround || !isOwn || !fits(northWestOf(tile))) return Step::Enter;
        place = northWestOf(tile);
        return Step::Found;
    });
    return place;
}
