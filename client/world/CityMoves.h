#pragma once

#include "base/Lifetime.h"

#include <cstdint>
#include <functional>

class CityWatch;
class ClientUserData;
class EmpireOverrides;
class EmpireVillages;
class ShardHandling;
struct MoveShards_ReturnData;

/// Takes a city elsewhere: within its world, or from the newcomers' island to the main world. A move has two steps, and
/// no city is loaded meanwhile. `covered` in ClientContext hides the game until the new city is there.
class CityMoves {
public:
    CityMoves(ClientUserData& user, ShardHandling& shards, EmpireVillages& empire, EmpireOverrides& overrides,
              CityWatch& watch)
        : m_user(user),
          m_shards(shards),
          m_empire(empire),
          m_overrides(overrides),
          m_watch(watch)
    {
    }

    // False, and nothing is sent, where the player may not.
    bool canMigrateOffWorld() const;
    bool migrateOutOfFeedinAuto();  // the server chooses the place
    bool migrateOutOfFeedin(int64_t newShardID, int32_t slot);
    bool relocateCity(int64_t oldShardID, int64_t newShardID, int32_t slot);

    /// Set by the client: a city has arrived in its new place, or in the main world.
    std::function<void(int64_t newShardID)> moved = [](int64_t) {};
    std::function<void()> leftIsland = [] {};

private:
    void begin();
    void end(bool isGood);
    void move(int64_t oldShardID, int64_t newShardID, int32_t slot, bool preAllocate);
    void takeMove(const MoveShards_ReturnData& reply);

    ClientUserData& m_user;
    ShardHandling& m_shards;
    EmpireVillages& m_empire;
    EmpireOverrides& m_overrides;
    CityWatch& m_watch;
    Lifetime m_lifetime;
};
