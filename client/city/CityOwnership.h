#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"

#include <cstdint>
#include <functional>
#include <vector>

class ClientUserData;
class EmpireVillages;

/// Finds out when a city no longer belongs to the player, and tells which one and why.
class CityOwnership : public ClientPart {
public:
    CityOwnership(ClientUserData& user, const EmpireVillages& empire) : m_user(user), m_empire(empire) {}

    /// Compares the known cities with those that the world's file lists. Asks the server if they differ.
    void updateUserShardsFromEmpireData(const std::vector<int64_t>& currentUserShards);

    /// Asks the server for the player's cities; `then` runs even if the call fails.
    void refresh(std::function<void()> then = {});

    /// Suspends the check for lost cities for a minute: after an arrival, a move or a battle the world's files are out
    /// of date.
    void avoidNoCityCheckForAWhile();

    /// Warns of the cities that the player will be evicted from; called when the map opens.
    void showEvictionWarnings() const;

    /// Cities with room for a player without a city, the most populated first. The login names them; the list is empty
    /// as soon as the empire's file tells who lives where.
    std::vector<int64_t> openCities;

    /// Called when the player has read that the last city is lost. The map then guides the player to a new one.
    std::function<void()> lastCityLost = [] {};

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void forget() override;

private:
    /// Returns the cities that the player has lost and not replaced.
    std::vector<int64_t> listLosses() const;
    void tellLostCities();

    ClientUserData& m_user;
    const EmpireVillages& m_empire;
    Pause m_quiet;              // since avoidNoCityCheckForAWhile()
    Pause m_pause;              // between two calls to the server
    bool m_isReminded = false;  // a player without a city has been told of the losses
    std::vector<int64_t> m_knownLosses;
    Lifetime m_lifetime;
};
