#pragma once

#include "model/actions/Deed.h"
#include "model/actions/Figures.h"
#include "model/records/BuildingCalls.h"
#include "model/shard/Shard.h"

/// One request for all that happens to a building that stands already: the player moves it, raises its level (a house
/// that outgrows its ground at another place), or calls that off.
struct MoveBuilding : DeedOf<MoveBuildingParams, Topic::City> {
    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static Figures figures(ErrorCodes refusal, const Shard& shard, const Player& player, const Params& request);
    static void grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);

    /// Command points for carrying a building to another place: one a tile, five at most.
    static int CalculateBuildingMoveCPCost(const Building& building, int x, int y);
};
