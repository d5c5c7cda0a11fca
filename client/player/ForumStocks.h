#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "model/records/Empire.h"
#include "model/rules/Store.h"

#include <map>

class ClientUserData;
class Shard;

/// The goods in the player's other cities, which also pay in their towns. The server is asked for a city once a minute
/// at most. In between, the last answer is used.
class ForumStocks : public ClientPart {
public:
    explicit ForumStocks(ClientUserData& user) : m_user(user) {}

    struct ForumCommodities {
        bool validData = false;
        std::vector<double> commodities;
        std::vector<int32_t> caps;
        std::vector<int32_t> battleRewardCaps;  // the most that one battle brings home

        // Unused part of the agreed interface:
        double getCommodityLevel(Commodities commodity) const;
        int getCommodityCap(Commodities commodity) const;
    };

    /// Returns nullptr for a city that isn't the player's, or whose goods aren't known yet. `playing` is the displayed
    /// city, whose data is more recent.
    const ForumCommodities* getUserShardForumCommoditiesFromAnywhere(int64_t shardID, const Shard* playing);

    void import(int64_t cityShardID, const ResourceShardParentInfo& info);
    /// Takes the stock after an action in another city, until the server is next asked.
    void takeOver(const Store& store);

    void forget() override { m_cache.clear(); }

    // Unused part of the agreed interface: it is the rule canBuildInTown().
    bool canPlayerPlaceInResourceShard(const Shard& town) const;

private:
    struct Entry : ForumCommodities {
        Pause pause;  // since the last request or answer
    };
    void refresh(int64_t shardID, Entry& entry);

    ClientUserData& m_user;
    std::map<int64_t, Entry> m_cache;
    Lifetime m_lifetime;
};
