#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"

#include <cstdint>
#include <functional>
#include <vector>

class ClientUserData;
class EmpireVillages;
struct PlayerCityData;

/// Notices that the player has lost a city, and tells him which and why.
class CityWatch : public ClientPart {
public:
    CityWatch(ClientUserData& user, const EmpireVillages& empire) : m_user(user), m_empire(empire) {}

    /// The cities where the world's file lists the player. When they aren't those that are known, the server is asked.
    void updateUserShardsFromEmpireData(const std::vector<int64_t>& currentUserShards);

    /// Asks which cities he has; `then` hears of it in any case.
    void refresh(std::function<void()> then = [] {});

    /// For a minute nothing is lost: he has just arrived, moved or fought, and the files don't know it yet.
    void avoidNoCityCheckForAWhile();

    /// Cities that he will be driven out of, when the map opens.
    void showEvictionWarnings() const;

    /// He has read that he lost the last one. The map leads him to the next.
    std::function<void()> hasNoCityLeft = [] {};

    void forget() override;

private:
    void tellLostCities(const std::vector<PlayerCityData>& knownLosses);

    ClientUserData& m_user;
    const EmpireVillages& m_empire;
    int64_t m_quietUntil = 0;  // by the clock
    Pause m_pause;             // between two questions
    bool m_hasTold = false;    // until he has a city again
    Lifetime m_lifetime;
};
