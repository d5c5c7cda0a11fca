#include "client/city/ClientFaking.h"

namespace {

constexpr int64_t kFarthestAhead = 4;  // updates; a greater distance is a mistake, not a slow server

}

void ClientFaking::addEarlyShardUpdateData(Shard& shard, int64_t lastWithout, Change change)
{
    const bool hasNumber = lastWithout >= 0;                // some replies name no update
    if (hasNumber && lastWithout < shard.updateID) return;  // a late answer: the image contains the change already

    change(shard);
    if (lastWithout > shard.updateID && lastWithout <= shard.updateID + kFarthestAhead)
        m_earlyShardUpdateData.push_back({lastWithout, std::move(change)});
}

void ClientFaking::applyEarlyShardUpdateData(Shard& shard)
{
    std::erase_if(m_earlyShardUpdateData,
                  [&](const EarlyShardEntry& entry) { return entry.lastWithout < shard.updateID; });
    for (const EarlyShardEntry& entry : m_earlyShardUpdateData) entry.change(shard);
}
