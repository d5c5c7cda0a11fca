/*
 * Puts granted changes into the city's data before the server's updates show them. A change is
 * written once on arrival, and again after each update until one contains it.
 */
#include "client/city/ClientFaking.h"

#include "model/layer/RoadNetworks.h"

void ClientFaking::addEarlyShardUpdateData(Shard& shard, int64_t lastUpdateWithoutChange, Change change)
{
    const bool hasNumber = lastUpdateWithoutChange >= 0;  // some replies name no update
    const bool isInImage = hasNumber && lastUpdateWithoutChange < shard.updateID;
    if (isInImage) return;

    write(shard, change);
    // With the city at update 10, a reply naming 10 is written but not kept, as 11 contains it.
    // One naming 12 is kept until update 13.
    const bool nextUpdateLacksChange = lastUpdateWithoutChange > shard.updateID;
    if (nextUpdateLacksChange) m_earlyShardUpdateData.push_back({lastUpdateWithoutChange, std::move(change)});
}

void ClientFaking::applyEarlyShardUpdateData(Shard& shard)
{
    // Drop first, then write: a change that the update already contains would otherwise be applied
    // twice.
    std::erase_if(m_earlyShardUpdateData,
                  [&](const EarlyShardEntry& entry) { return entry.lastUpdateWithoutChange < shard.updateID; });
    for (const EarlyShardEntry& entry : m_earlyShardUpdateData) write(shard, entry.change);
}

void ClientFaking::write(Shard& shard, const Change& change)
{
    change(shard);
    ShardVariables variables = shard.variables();
    if (!variables.VAR1_HouseConnectionsRecalc()) return;
    rebuildHouseConnections(*m_layers, shard);  // as the server will do before its next update
    variables.set_VAR1_HouseConnectionsRecalc(true);
}
