#pragma once

#include "model/Topic.h"
#include "model/records/BuildingCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

/// One request for all that happens to a building that stands already: the player moves it, raises its level (a house
/// that outgrows its ground at another place), or calls that off.
struct MoveBuilding {
    using Params = MoveBuildingParams;
    using ReturnData = MoveBuilding_ReturnData;
    static constexpr Topic topic = Topic::City;

    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static ErrorCodes grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);

    /// Command points for carrying a building to another place: one a tile, five at most.
    static int CalculateBuildingMoveCPCost(const Building& building, int x, int y);
};
