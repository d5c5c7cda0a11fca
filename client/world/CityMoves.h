#pragma once

#include "base/Lifetime.h"

#include <cstdint>
#include <functional>

class CityOwnership;
class ClientUserData;
class Deeds;
class EmpireVillages;
class ShardHandling;

/// Founds the player's cities and moves them, within their world or from the newcomers' island to the main world. Each
/// move has two steps: the server reserves a plot, then moves the city there. No city is loaded meanwhile.
class CityMoves {
public:
    CityMoves(ClientUserData& user, ShardHandling& shards, EmpireVillages& empire, CityOwnership& ownership,
              Deeds& deeds)
        : m_user(user),
          m_shards(shards),
          m_empire(empire),
          m_ownership(ownership),
          m_deeds(deeds)
    {
    }

    using Then = std::function<void(bool hasMoved)>;

    // If the rules refuse a move, these functions tell the player why and return false. Nothing is sent.
    /// `slot`: the number of the plot. `permissionID`: the planning permission for the new city.
    bool foundCity(int64_t shardID, int32_t slot, int32_t permissionID, const Lifetime& owner = Lifetime::forever(),
                   Then then = {});
    bool relocateCity(int64_t oldShardID, int64_t newShardID, int32_t slot, const Lifetime& owner = Lifetime::forever(),
                      Then then = {});

    // From the island. Unless canMigrateOffWorld(), the move is refused without a message.
    bool canMigrateOffWorld() const;
    bool migrateOutOfFeedinAuto();  // the server chooses the place

    /// Set by the client: hides the game during a move, and shows it again if the move has failed.
    std::function<void(bool isCovered)> setCovered = [](bool) {};
    /// Set by the client: called when a city has arrived in its new place.
    std::function<void(int64_t newShardID)> moved = [](int64_t) {};
    /// Set by the client: called when the city has left the island, so that the client enters the main world. If the
    /// answer was lost, it isn't certain that the city has moved.
    std::function<void(bool isCertain)> leftIsland = [](bool) {};

    // Unused part of the agreed interface:
    bool migrateOutOfFeedin(int64_t newShardID, int32_t slot);

private:
    void beginMove();
    void endMove();
    void cancelMove();
    template <class Deed> bool sendStep(typename Deed::Params step, int64_t newShardID, const Then& then);
    template <class Reply> void takeLists(const Reply& reply, int64_t newShardID);
    template <class Reply> void arrive(const Reply& reply, int64_t newShardID);
    void enter(int64_t newShardID);
    void checkWhetherMoved(int64_t newShardID, const Then& then);
    void migrate(int64_t newShardID, int32_t slot);

    ClientUserData& m_user;
    ShardHandling& m_shards;
    EmpireVillages& m_empire;
    CityOwnership& m_ownership;
    Deeds& m_deeds;
    Lifetime m_lifetime;
};
