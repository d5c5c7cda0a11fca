#include "client/city/ClientFaking.h"

void ClientFaking::addEarlyShardUpdateData(Shard& shard, int64_t lastUpdateWithoutChange, Change change)
{
    const bool hasNumber = lastUpdateWithoutChange >= 0;  // some replies name no update
    const bool isInImage = hasNumber && lastUpdateWithoutChange < shard.updateID;
    if (isInImage) return;

    change(shard);
    const bool nextUpdateLacksChange = lastUpdateWithoutChange > shard.updateID;
    if (nextUpdateLacksChange) m_earlyShardUpdateData.push_back({lastUpdateWithoutChange, std::move(change)});
}

void ClientFaking::applyEarlyShardUpdateData(Shard& shard)
{
    std::erase_if(m_earlyShardUpdateData,
                  [&](const EarlyShardEntry& entry) { return entry.lastUpdateWithoutChange < shard.updateID; });
    for (const EarlyShardEntry& entry : m_earlyShardUpdateData) entry.change(shard);
}
