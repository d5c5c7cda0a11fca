#include "client/city/PlacementSearch.h"

#include "model/layer/GridSpread.h"
#include "model/rules/ShardIdentifier.h"

#include <deque>

std::optional<IPoint> findClosestValidPlacement(const Shard& shard, PlayerID player, IPoint southWest, int size,
                                                logicType wanted, const std::function<bool(IPoint northWest)>& fits)
{
    const bool isTown = ShardIdentifier::isResourceShard(shard.ShardID);  // players own no ground in a town
    if (!isTown && (player == PlayerID::Nobody || shard.findForum(player) == 0)) return {};
    const auto northWestOf = [size](IPoint tile) { return tile - IPoint(0, size - 1); };
    if (Shard::isOnMap(southWest) && fits(northWestOf(southWest))) return northWestOf(southWest);

    std::vector<bool> isSeen(ShardLayout::kNumTiles);
    std::deque<IPoint> queue{southWest};
    while (!queue.empty()) {
        const IPoint from = queue.front();
        queue.pop_front();
        for (const Dircs direction : kAllDirections) {
            const IPoint next = from + stepOf(direction);
            if (!Shard::isOnMap(next)) continue;
            const auto index = size_t(tileIndexOf(next));
            const logicType type = shard.tile(next).type();
            if (isSeen[index] || type == logicType::Empty || type == logicType::NoGo) continue;
            isSeen[index] = true;
            const bool isGround = type == wanted || type == logicType::Grass || isRuin(type);
            if (isGround && (isTown || shard.getOwnerDataXY(next) == player) && fits(northWestOf(next)))
                return northWestOf(next);
            queue.push_back(next);
        }
    }
    return {};
}
