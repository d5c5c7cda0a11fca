#pragma once

#include "model/actions/Deed.h"
#include "model/layer/IPoint.h"
#include "model/records/BuildingCalls.h"
#include "model/shard/Shard.h"

#include <vector>

class LayerData;

/// Moves a legion on the map of a city: to a tile, home to its barracks, or to a building.
struct SetEntityUnitTarget : DeedOf<SetEntityUnitTargetParams, Topic::Legions> {
    // Values of `atX` that stand for a target without a tile.
    static constexpr int kGoHome = -1;
    static constexpr int kLeaveMap = -2;    // see LeaveCity
    static constexpr int kToBuilding = -3;  // `atY` is its ID

    /// The planned route, which the preview shows as well. A refused order has none, unless only command points are
    /// missing.
    struct Walk {
        ErrorCodes refusal = kAccepted;
        int commandPoints = 0;
        std::vector<IPoint> tiles;  // from the legion to the target
    };
    static Walk plan(const Shard& shard, const Player& player, const Params& request, LayerData& data);

    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static ErrorCodes grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);
};
