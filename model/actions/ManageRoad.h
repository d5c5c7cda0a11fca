#pragma once

#include "model/Topic.h"
#include "model/records/BuildingCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

/// The player lays a tile of road or a whole line, takes a line up, or moves a tile.
struct ManageRoad {
    using Params = ManageRoadParams;
    using ReturnData = ManageRoad_ReturnData;
    static constexpr Topic topic = Topic::City;

    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static ErrorCodes grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);
};
