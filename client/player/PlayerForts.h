#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "model/records/Legions.h"

#include <vector>

class ClientUserData;
class Shard;

/// The forts of the player's cities, as the server last sent them. Forts of legions are part of the legions.
class PlayerForts : public ClientPart {
public:
    explicit PlayerForts(ClientUserData& user) : m_user(user) {}

    /// Takes all forts of a city. Without a list nothing changes.
    void importForts(const List<CityDefenseSetups_Forts>& forts);
    void importFort(const CityDefenseSetups_Forts& fort);

    /// Returns a building's fort, repaired if the time of its repair is up; nullptr if the building has none.
    const CityDefenseSetups_Forts* getBuildingFortSetup(int64_t shardID, int32_t buildingID) const;

    /// Asks the server for the forts of a city: every half minute at most, unless `forced`.
    void triggerFortUpdate(int64_t shardID, bool forced = false);

    /// Called after each update of the displayed city; `_test` means "check". Asks the server for a fort when its
    /// building or legion is no longer locked in a battle, or has more damage than before. Also updates how long the
    /// player's legions in this city are locked in battles.
    void fortChangeDetection_test(const Shard& city);

    void update() override;
    void forget() override;

private:
    /// The state of a fort in an update of the city.
    struct WatchedFort {
        int32_t id;  // of the building or legion
        bool isLocked;
        int damage;  // in percent; from 100 on: destroyed, or the legate is dead
    };
    static bool hasBattleEnded(const std::vector<WatchedFort>& before, const std::vector<WatchedFort>& now);

    ClientUserData& m_user;
    std::vector<WatchedFort> m_buildings;  // as in the last update
    std::vector<WatchedFort> m_legions;
    int64_t m_watchedCity = -1;
    Pause m_pause;  // between two calls to the server
    Lifetime m_lifetime;
};
