#include "client/player/ForumStocks.h"

#include "base/ValueAt.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerInCity.h"
#include "model/actions/Warehouse.h"
#include "model/records/SessionCalls.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "net/Networking.h"

#include <algorithm>

namespace {

constexpr auto kBetweenRefreshes = 1min;
constexpr auto kBetweenParentRefreshes = 30s;  // the parent of a town is the city that owns it

}

double ForumStocks::ForumCommodities::getCommodityLevel(Commodities commodity) const
{
    return validData ? valueAt(commodities, commodity) : 0;
}

int32_t ForumStocks::ForumCommodities::getCommodityCap(Commodities commodity) const
{
    return validData ? valueAt(caps, commodity) : 0;
}

const ForumStocks::ForumCommodities* ForumStocks::getUserShardForumCommoditiesFromAnywhere(int64_t shardID,
                                                                                           const Shard* playing)
{
    if (!m_user.cities.isUserShard(shardID)) return nullptr;
    Entry& entry = m_cache[shardID];
    const bool isShown = playing && playing->ShardID == shardID;
    if (!isShown) {
        refresh(shardID, entry);
    } else if (const auto resources = playing->getUserShardResources(m_user.userID)) {
        entry.validData = true;
        entry.commodities.resize(kNumCommodities);
        entry.caps.resize(kNumCommodities);
        for (size_t i = 0; i < kNumCommodities; ++i) {
            entry.commodities[i] = resources->getCommodity(Commodities(i));
            entry.caps[i] = int32_t(GetCommodityStorageCap(*playing, m_user, Commodities(i)));
        }
    }  // otherwise the suburb has just been lost, and the server would refuse
    return entry.validData ? &entry : nullptr;
}

void ForumStocks::refresh(int64_t shardID, Entry& entry)
{
    if (entry.pause.restartIfOver(m_user.context.clock, kBetweenRefreshes)) requestStock(shardID);
}

/// Requests the stock of a city; for a town, that of the city that owns it. Both come as `resourceShardParentInfo`.
void ForumStocks::requestStock(int64_t shardID)
{
    GetParentShardInfoParams request{.shardID = shardID};
    m_user.context.calls.send(CallKind::refresh(), request, m_lifetime,
                              [this](const GetParentShardInfo_ReturnData& reply) {
                                  if (!reply.Success) return;
                                  if (ShardIdentifier::isResourceShard(reply.shardID))
                                      setParentInfo(reply.resourceShardParentInfo);
                                  else if (reply.resourceShardParentInfo)
                                      import(reply.shardID, *reply.resourceShardParentInfo);
                                  m_user.context.notices.changed(Topic::Cities);
                              });
}

void ForumStocks::import(int64_t shardID, const ResourceShardParentInfo& info)
{
    Entry& entry = m_cache[shardID];
    entry.validData = true;
    entry.pause.begin(m_user.context.clock);
    entry.commodities.assign(info.commodities.begin(), info.commodities.end());
    entry.caps = info.commodityCaps;
    entry.battleRewardCaps = info.battleRewardCaps;
    if (m_parent && m_parent->ownerShardID == shardID) m_parent->commodities = info.commodities;
}

void ForumStocks::setParentInfo(std::optional<ResourceShardParentInfo> info)
{
    m_parent = std::move(info);
    if (m_parent) import(m_parent->ownerShardID, *m_parent);
}

bool ForumStocks::canPlayerPlaceInResourceShard(const Shard& town, int64_t ownerShardID)
{
    if (!m_user.cities.isUserShard(ownerShardID)) {
        m_parent.reset();
        return false;
    }
    const bool isKnown = m_parent && m_parent->resourceShardID == town.ShardID;
    if (!isKnown && m_parentPause.restartIfOver(m_user.context.clock, kBetweenParentRefreshes))
        requestStock(town.ShardID);
    return true;
}

void ForumStocks::takeOver(const Store& store)
{
    if (const auto entry = m_cache.find(store.shardID); entry != m_cache.end())
        entry->second.commodities = store.commodities;
    if (m_parent && m_parent->ownerShardID == store.shardID)
        m_parent->commodities.assign(store.commodities.begin(), store.commodities.end());
    m_user.context.notices.changed(Topic::Cities);
}

void ForumStocks::update()
{
    if (m_parent && m_user.cities.isUserShard(m_parent->ownerShardID))
        refresh(m_parent->ownerShardID, m_cache[m_parent->ownerShardID]);
}

void ForumStocks::forget()
{
    m_cache.clear();
    m_parent.reset();
    m_parentPause.end();
}
