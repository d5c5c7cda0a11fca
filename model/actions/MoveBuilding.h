#pragma once

#include "model/actions/Deed.h"
#include "model/actions/Figures.h"
#include "model/records/BuildingCalls.h"
#include "model/shard/Shard.h"

/// All changes to an existing building: moving it, upgrading it (some houses need another place for that), or
/// cancelling the upgrade.
struct MoveBuilding : DeedOf<MoveBuildingParams, Topic::City> {
    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static Figures figures(ErrorCodes refusal, const Shard& shard, const Player& player, const Params& request);
    static void grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);

    // The requests for the three changes. A building that is upgraded stays at its place if none is given.
    static Params orderToMove(const Building& building, IPoint northWest);
    static Params orderToUpgrade(const Building& building, IPoint northWest = IPoint::minusOne());
    static Params orderToCancel(const Building& building);

    /// The price in command points for moving a building: one per tile, at most five.
    static int CalculateBuildingMoveCPCost(const Building& building, IPoint target);
};
