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

/// The goods in the player's other cities, and in the city that owns a town where the player builds. The server is
/// asked for a city once a minute at most, and for the owner of a town every half minute until it is known. In between,
/// the last answer is used.
class ForumStocks : public ClientPart {
public:
    explicit ForumStocks(ClientUserData& user) : m_user(user) {}

    struct ForumCommodities {
        bool validData = false;
        std::vector<double> commodities;
        std::vector<int32_t> caps;
        std::vector<int32_t> battleRewardCaps;  // the most that one battle brings home

        // Unused part of the agreed interface.
        double getCommodityLevel(Commodities commodity) const;
        int32_t getCommodityCap(Commodities commodity) const;
    };

    /// Returns nullptr for a city that isn't the player's, or whose goods aren't known yet. `playing` is the displayed
    /// city, whose data is more recent.
    const ForumCommodities* getUserShardForumCommoditiesFromAnywhere(int64_t shardID, const Shard* playing);

    /// Whether the player may build in the displayed town. The stock of its owner city pays; it is requested if it
    /// isn't known yet.
    bool canPlayerPlaceInResourceShard(const Shard& town, int64_t ownerShardID);
    const std::optional<ResourceShardParentInfo>& resourceShardParentInfo() const { return m_parent; }
    void setParentInfo(std::optional<ResourceShardParentInfo> info);

    /// Takes the stock after an action in another city, until the server is next asked.
    void takeOver(const Store& store);

    /// Refreshes the stock of the owner city while the player builds in its town.
    void update() override;
    void forget() override;

private:
    struct Entry : ForumCommodities {
        Pause pause;  // since the last request or answer
    };
    void refresh(int64_t shardID, Entry& entry);
    void requestStock(int64_t shardID);
    void import(int64_t shardID, const ResourceShardParentInfo& info);

    ClientUserData& m_user;
    std::map<int64_t, Entry> m_cache;
    std::optional<ResourceShardParentInfo> m_parent;  // the city that owns the displayed town
    Pause m_parentPause;
    Lifetime m_lifetime;
};
