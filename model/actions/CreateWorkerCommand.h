#pragma once

#include "model/actions/Deed.h"
#include "model/records/BuildingCalls.h"
#include "model/shard/Shard.h"

/// The player fetches what a building holds ready: goods, taxes, or the prestige and senate points of all his houses.
/// Goods of a neighbour can be fetched, too: that takes more command points, and brings him as much. Or the player has
/// scrub and ruins cleared away.
struct CreateWorkerCommand : DeedOf<CreateWorkerCommandParams> {
    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static void grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);
    /// A refusal may say what the building really holds.
    static void correct(Shard& shard, const ReturnData& refused);
};
