#pragma once

#include "model/actions/Deed.h"
#include "model/records/BuildingCalls.h"
#include "model/shard/Shard.h"

/// Puts a building into the vault, from which it can be placed again, or removes a road tile. Goods in the building go
/// to the owner's store.
struct BuildingsDelete : DeedOf<BuildingsDeleteParams, Topic::City> {
    /// What keeps a building out of the vault.
    enum class Obstacle { None, Type, Construction, Battle, Barbarians, Damage };
    static Obstacle findObstacle(const Shard& shard, const Building& building, int64_t gameTick);

    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static void grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);
    /// Counts the units of goods in the building that fit into the player's store. The others are lost.
    static int countFetchedGoods(const Shard& shard, const Player& player, const Building& building);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);
};
