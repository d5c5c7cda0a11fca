#include "client/Deeds.h"

#include "client/ClientContext.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"

Deeds::Deeds(ClientContext& context, ClientUserData& user, ShardHandling& shards, Things& things)
    : m_context(context),
      m_user(user),
      m_shards(shards),
      m_things(things),
      m_locks(size_t(Topic::Count), ClickLock(context.clock, 5'000))
{
}

const Shard* Deeds::city() const { return m_shards.playingShard(); }

std::optional<Store> Deeds::storeIn(int64_t cityShardID) const
{
    const auto* known = m_user.stocks.getUserShardForumCommoditiesFromAnywhere(cityShardID, city());
    if (!known || !known->validData) return {};
    Store store;
    store.shardID = cityShardID;
    store.commodities = known->commodities;
    store.commodityCaps.assign(known->caps.begin(), known->caps.end());
    return store;
}

Moment Deeds::moment() const
{
    static const MapDefinition noMap;
    static const GameSettingsDataCore noSettings;
    return {m_context.serverClock.getCurrentSystemTime(),
            m_user.currentMapDefinition ? *m_user.currentMapDefinition : noMap,
            m_user.gameSettingsData ? *m_user.gameSettingsData : noSettings, m_user.game.isOnFeedInWorld()};
}

void Deeds::forget()
{
    m_lifetime.end();
    m_answers.clear();
    for (ClickLock& lock : m_locks) lock.called();
}
