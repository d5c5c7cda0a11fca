#include "client/city/ClientFaking.h"

namespace {

constexpr int64_t kFarthestAhead = 4;  // updates; a greater distance is a mistake, not a slow server

}

void ClientFaking::addEarlyShardUpdateData(Shard& shard, int64_t lastUpdateWithoutChange, Change change)
{
    const bool hasNumber = lastUpdateWithoutChange >= 0;                           // some replies name no update
    const bool isInImage = hasNumber && lastUpdateWithoutChange < shard.updateID;  // the answer was late
    if (isInImage) return;

    change(shard);
    if (lastUpdateWithoutChange > shard.updateID && lastUpdateWithoutChange <= shard.updateID + kFarthestAhead)
        m_earlyShardUpdateData.push_back({lastUpdateWithoutChange, std::move(change)});
}

void ClientFaking::applyEarlyShardUpdateData(Shard& shard)
{
    std::erase_if(m_earlyShardUpdateData,
                  [&](const EarlyShardEntry& entry) { return entry.lastUpdateWithoutChange < shard.updateID; });
    for (const EarlyShardEntry& entry : m_earlyShardUpdateData) entry.change(shard);
}
