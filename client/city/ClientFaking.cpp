#include "client/city/ClientFaking.h"

namespace {

// How many updates a reply can be ahead of the client's copy of the city. A higher number is a mistake.
constexpr int64_t kMostUpdatesAhead = 4;

}

void ClientFaking::addEarlyShardUpdateData(Shard& shard, int64_t lastUpdateWithoutChange, Change change)
{
    const bool hasNumber = lastUpdateWithoutChange >= 0;  // some replies name no update
    const bool isInImage = hasNumber && lastUpdateWithoutChange < shard.updateID;
    if (isInImage) return;

    change(shard);
    const bool nextUpdateLacksChange = lastUpdateWithoutChange > shard.updateID;
    const bool isPlausible = lastUpdateWithoutChange <= shard.updateID + kMostUpdatesAhead;
    if (nextUpdateLacksChange && isPlausible)
        m_earlyShardUpdateData.push_back({lastUpdateWithoutChange, std::move(change)});
}

void ClientFaking::applyEarlyShardUpdateData(Shard& shard)
{
    std::erase_if(m_earlyShardUpdateData,
                  [&](const EarlyShardEntry& entry) { return entry.lastUpdateWithoutChange < shard.updateID; });
    for (const EarlyShardEntry& entry : m_earlyShardUpdateData) entry.change(shard);
}
