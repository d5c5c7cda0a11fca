#pragma once

#include "model/records/BuildingCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

/// The player sends his legion over the map of his city: to a tile, or home to its barracks.
struct SetEntityUnitTarget {
    using Params = SetEntityUnitTargetParams;
    using ReturnData = SetEntityUnitTarget_ReturnData;

    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static ErrorCodes grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);
};
