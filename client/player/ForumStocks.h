#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "model/records/Empire.h"
#include "model/rules/Store.h"

#include <map>
#include <optional>

class ClientUserData;
class Shard;

/// What the player's other cities hold, and the city that stands behind a village he builds in. The server is asked at
/// most once a minute; until then the last answer serves.
class ForumStocks : public ClientPart {
public:
    explicit ForumStocks(ClientUserData& user) : m_user(user) {}

    struct ForumCommodities {
        bool validData = false;
        std::vector<double> commodities;
        std::vector<int32_t> caps;
        std::vector<int32_t> battleRewardCaps;  // the most that one battle brings home

        double getCommodityLevel(Commodities commodity) const;
        int32_t getCommodityCap(Commodities commodity) const;
    };

    /// None for a city that isn't his. `playing` is the city that is shown, whose image knows better.
    const ForumCommodities* getUserShardForumCommoditiesFromAnywhere(int64_t shardID, const Shard* playing);

    /// Whether he may build in the village that is shown; its owner's stock pays.
    bool canPlayerPlaceInResourceShard(const Shard& village, int64_t ownerShardID);
    const std::optional<ResourceShardParentInfo>& resourceShardParentInfo() const { return m_parent; }
    void setParentInfo(std::optional<ResourceShardParentInfo> info);

    /// What a deed elsewhere has left there; the server tells it again when it is next asked.
    void take(const Store& store);

    /// Whoever builds in a village sees what comes into its city meanwhile.
    void update() override;
    void forget() override;

private:
    struct Entry : ForumCommodities {
        Pause pause;  // since the server told
    };
    void refresh(int64_t shardID, Entry& entry);
    void ask(int64_t shardID);
    void import(int64_t shardID, const ResourceShardParentInfo& info);

    ClientUserData& m_user;
    std::map<int64_t, Entry> m_cache;
    std::optional<ResourceShardParentInfo> m_parent;
    Pause m_parentPause;
    Lifetime m_lifetime;
};
