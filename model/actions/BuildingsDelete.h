#pragma once

#include "model/Topic.h"
#include "model/records/BuildingCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

/// The player takes a building down and keeps it, to place it again later; or he takes up a tile of road.
struct BuildingsDelete {
    using Params = BuildingsDeleteParams;
    using ReturnData = BuildingsDelete_ReturnData;
    static constexpr Topic topic = Topic::City;

    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static ErrorCodes grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);
    static void counts(Player& player, const Params& request, const ReturnData& reply);
};
