#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/records/Cities.h"
#include "model/rules/Player.h"

#include <optional>

class ClientUserData;

/// The player's five city slots, founded or not, and the cities where the player lives.
class PlayerCities : public ClientPart {
public:
    explicit PlayerCities(ClientUserData& user);

    /// Player::movedFromProtected: the player has had a city outside of the homeland.
    bool& movedFromProtectedZone;

    // ---- Cities where the player lives
    void importUserShardEntries(const std::vector<UserShardEntry>& entries);
    const std::vector<UserShardEntry>& userShardEntries() const { return m_userShardEntries; }
    /// The cities of the world's lists. For a moment they can differ from foundedCities(user), which rules read.
    std::vector<int64_t> getUserShardIDs() const;
    /// By the server's last list. Shard::isHomeOf() asks the city's own data, which may know of a loss earlier.
    bool isUserShard(int64_t shardID) const;

    // ---- City slots
    /// A reply without cities changes nothing.
    void setCityData(const List<PlayerCityData>& cities);
    /// Returns the city's number among the player's own cities, from 0; -1 = none.
    int32_t GetCityID(int64_t shardID) const;
    const PlayerCityData* GetCityDataFromShardID(int64_t shardID) const;
    int NumPlayerCities() const;
    std::vector<PlayerCityData> getLostCityInfo() const;

    /// The slots that the planning panel shows: the open ones and the next one.
    std::vector<PlayerCityData> getCityDataForUrbanPanel(bool dontAddNextEmptyCity = false) const;

    // ---- Exile and eviction: where the player can't settle for a while
    void setExileInfo(const List<ExileInfo>& exiles);
    void setEvictionBlockInfo(const List<EvictionBlockInfo>& blocks);
    /// When the exile from a province ends; none if the player isn't exiled from it.
    std::optional<DateTime> exileEnd(int32_t provinceID) const;

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void forget() override;

    // Unused part of the agreed interface:
    PlayerID getUserShardPlayerID(int64_t shardID) const;
    int getUrbanPointsForUpgrade(int32_t cityID) const;  // -1 = not possible

private:
    ClientUserData& m_user;
    std::vector<UserShardEntry> m_userShardEntries;
    std::vector<ExileInfo> m_exiles;
};
