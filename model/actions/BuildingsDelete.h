#pragma once

#include "model/actions/Deed.h"
#include "model/records/BuildingCalls.h"
#include "model/shard/Shard.h"

/// The player takes a building down and keeps it, with what waits in it, to place it again later; or he takes up a tile
/// of road.
struct BuildingsDelete : DeedOf<BuildingsDeleteParams, Topic::City> {
    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static void grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);
    /// Whole units of the goods that wait in the building and have room in its owner's store. The others are lost.
    static int countFetchedGoods(const Shard& shard, const Player& player, const Building& building);
    static void counts(Player& player, const Params& request, const ReturnData& reply);
};
