#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "model/records/Legions.h"

#include <optional>
#include <vector>

class ClientUserData;
class Shard;

/// The forts of the player's cities, as the server last told them. Those of his legions come with the legions.
class PlayerForts : public ClientPart {
public:
    explicit PlayerForts(ClientUserData& user) : m_user(user) {}

    /// All of a city; no list, no news.
    void importForts(const std::optional<std::vector<CityDefenseSetups_Forts>>& forts);
    void importFort(const CityDefenseSetups_Forts& fort);

    /// None for a building without one. A repair whose time is up has healed it.
    const CityDefenseSetups_Forts* getBuildingFortSetup(int64_t shardID, int32_t buildingID) const;

    /// Asks the server for the plans of a city: at most every half minute, unless `forced`.
    void triggerFortUpdate(int64_t shardID, bool forced = false);

    /// What fights is damaged afterwards, and only the server knows how much: with each update of the city on the
    /// screen whoever was locked in a battle and isn't any more is asked about.
    void fortChangeDetection_test(const Shard& city);

    void update() override;
    void forget() override;

private:
    ClientUserData& m_user;
    std::vector<int32_t> m_buildings, m_entities;  // seen in a battle
    int64_t m_watchedCity = -1;
    Pause m_pause;
    Lifetime m_lifetime;
};
