#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/records/Cities.h"

#include <optional>

class ClientUserData;

/// The player's five places for a city, founded or not, and the shards where he holds anything.
class PlayerCities : public ClientPart {
public:
    explicit PlayerCities(ClientUserData& user);

    // The rules read these, too.
    std::vector<PlayerCityData>& cityData;
    bool& freeMigrateUsed;
    bool& movedFromProtectedZone;

    static bool isFounded(const PlayerCityData& city) { return city.thisShardID > 0; }

    // ---- Shards where he has a place
    void importUserShardEntries(const std::vector<UserShardEntry>& entries);
    const std::vector<UserShardEntry>& userShardEntries() const { return m_userShardEntries; }
    std::vector<int64_t> getUserShardIDs() const;
    bool isUserShard(int64_t shardID) const { return getUserShardPlayerID(shardID) != -1; }
    /// His number in a city; -1 where he has none.
    int32_t getUserShardPlayerID(int64_t shardID) const;

    // ---- Places for a city
    /// A reply without cities changes nothing.
    void setCityData(const std::optional<std::vector<PlayerCityData>>& cities);
    int32_t GetCityID(int64_t shardID) const;  // -1 = none
    const PlayerCityData* GetCityDataFromShardID(int64_t shardID) const;
    int NumPlayerCities() const;
    std::vector<PlayerCityData> getLostCityInfo() const;

    /// The places as the planning panel shows them: those that are open, and the next one.
    std::vector<PlayerCityData> getCityDataForUrbanPanel(bool dontAddNextEmptyCity = false) const;

    // ---- Exile and eviction: where he may not settle for a while
    void setExileInfo(const std::optional<std::vector<ExileInfo>>& exiles);
    void setEvictionBlockInfo(const std::optional<std::vector<EvictionBlockInfo>>& blocks);
    /// When his exile from a province ends; none when he isn't exiled.
    std::optional<DateTime> exileEnd(int32_t provinceID) const;

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void forget() override;

    // The game doesn't use this yet.
    int getUrbanPointsForUpgrade(int32_t cityID) const;  // -1 = not possible

private:
    ClientUserData& m_user;
    std::vector<UserShardEntry> m_userShardEntries;
    std::vector<ExileInfo> m_exiles;
};
