#include "client/city/ClientFaking.h"

namespace {

constexpr int64_t kFarthestAhead = 4;  // updates; a greater distance is a mistake, not a slow server

}

void ClientFaking::addEarlyShardUpdateData(Shard& shard, int64_t lastUpdateWithout, Change change)
{
    const bool hasNumber = lastUpdateWithout >= 0;                           // some replies name no update
    const bool isInImage = hasNumber && lastUpdateWithout < shard.updateID;  // the answer was late
    if (isInImage) return;

    change(shard);
    if (lastUpdateWithout > shard.updateID && lastUpdateWithout <= shard.updateID + kFarthestAhead)
        m_earlyShardUpdateData.push_back({lastUpdateWithout, std::move(change)});
}

void ClientFaking::applyEarlyShardUpdateData(Shard& shard)
{
    std::erase_if(m_earlyShardUpdateData,
                  [&](const EarlyShardEntry& entry) { return entry.lastUpdateWithout < shard.updateID; });
    for (const EarlyShardEntry& entry : m_earlyShardUpdateData) entry.change(shard);
}
