/*
 * Caches the goods of the player's cities by city ID. A lookup copies the displayed city's goods
 * from its live data; for another city it returns the last answer and, if the pause is over, asks
 * the server for a new one. That answer passes through import() and is announced under
 * Topic::Cities, whereupon callers can look again.
 */
#include "client/player/ForumStocks.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/player/ClientUserData.h"
#include "model/actions/Warehouse.h"
#include "model/city/Towns.h"
#include "model/records/SessionCalls.h"
#include "model/shard/Shard.h"
#include "net/Networking.h"

namespace {

constexpr auto kBetweenQuestions = 1min;

}

double ForumStocks::ForumCommodities::getCommodityLevel(Commodities commodity) const
{
    // Without valid data the lists may still be empty, so they aren't read.
    return validData ? valueAt(commodities, commodity) : 0;
}

int ForumStocks::ForumCommodities::getCommodityCap(Commodities commodity) const
{
    return validData ? valueAt(caps, commodity) : 0;
}

const ForumStocks::ForumCommodities* ForumStocks::getUserShardForumCommoditiesFromAnywhere(int64_t shardID,
                                                                                           const Shard* playing)
{
    // Checked before the cache is touched, because the next line creates an entry for an ID that
    // it doesn't know.
    if (!m_user.cities.isUserShard(shardID)) return nullptr;
    Entry& entry = m_cache[shardID];
    const bool isShown = playing && playing->ShardID == shardID;
    if (!isShown) {
        refresh(shardID, entry);
    } else if (const auto store = storeIn(*playing, m_user)) {
        // Only goods and storage caps are copied. battleRewardCaps stays as the server last sent
        // it, or empty, which is why getBattleRewardMaxLevels() replaces it for the displayed
        // city.
        entry.validData = true;
        entry.commodities = store->commodities;
        entry.caps.assign(store->commodityCaps.begin(), store->commodityCaps.end());
    }  // otherwise the suburb has just been lost, and the server would refuse
    // The address stays valid when other cities are added, since a std::map doesn't move its
    // entries. It ends with forget(), and later updates show through it.
    return entry.validData ? &entry : nullptr;
}

void ForumStocks::refresh(int64_t shardID, Entry& entry)
{
    // The pause starts with the request, so a refused one isn't repeated at once either. After a
    // question at 0 s, lookups at 20 s and 50 s use the cache.
    if (!entry.pause.restartIfOver(m_user.context.clock, kBetweenQuestions)) return;
    const GetParentShardInfoParams request{.shardID = shardID};
    m_user.context.calls.send(CallKind::refresh(), request, m_lifetime,
                              [this](const GetParentShardInfo_ReturnData& reply) {
                                  // After a refusal the entry keeps its earlier goods, if it had
                                  // some.
                                  if (!reply.Success || !reply.resourceShardParentInfo) return;
                                  import(reply.shardID, *reply.resourceShardParentInfo);
                                  m_user.context.notices.changed(Topic::Cities);
                              });
}

void ForumStocks::import(int64_t cityShardID, const ResourceShardParentInfo& info)
{
    Entry& entry = m_cache[cityShardID];
    entry.validData = true;
    // Fresh data makes the next question wait for the full pause, even if the data came without a
    // request from here.
    entry.pause.begin(m_user.context.clock);
    entry.commodities.assign(info.commodities.begin(), info.commodities.end());
    entry.caps = info.commodityCaps;
    entry.battleRewardCaps = info.battleRewardCaps;
}

void ForumStocks::takeOver(const Store& store)
{
    // A city without an entry is skipped: a stock without caps wouldn't make a valid one. The
    // pause goes on, so the server is asked again at the usual time.
    if (Entry* entry = findIn(m_cache, store.shardID)) entry->commodities = store.commodities;
    m_user.context.notices.changed(Topic::Cities);
}

// Unused part of the agreed interface:
bool ForumStocks::canPlayerPlaceInResourceShard(const Shard& town) const { return canBuildInTown(town, m_user); }
