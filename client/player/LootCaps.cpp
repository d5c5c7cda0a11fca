/*
 * Picks the newest source for a city's loot caps, the server's answer or the displayed city, then
 * adapts them to the target.
 */
#include "client/player/LootCaps.h"

#include "client/player/ClientUserData.h"
#include "model/city/BattleLoot.h"
#include "model/shard/Shard.h"

std::vector<int32_t> getBattleRewardMaxLevels(ClientUserData& user, const Shard& playing, int64_t targetShardID,
                                              bool barbArmyTarget)
{
    const auto* stock = user.stocks.getUserShardForumCommoditiesFromAnywhere(targetShardID, &playing);
    // One zero for each commodity.
    if (!stock) return std::vector<int32_t>(kNumCommodities);
    std::vector<int32_t> caps = stock->battleRewardCaps;  // from the server's last answer
    if (targetShardID == playing.ShardID)
        caps = getBattleLootCaps(playing, user);  // the displayed city's data is newer
    // Comes last so that it applies to either source.
    if (barbArmyTarget) lowerForArmies(caps);
    return caps;
}
