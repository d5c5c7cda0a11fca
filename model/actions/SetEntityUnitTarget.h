#pragma once

#include "model/actions/Deed.h"
#include "model/layer/IPoint.h"
#include "model/records/BuildingCalls.h"
#include "model/shard/Shard.h"

#include <vector>

class LayerData;

/// The player sends his legion over the map of a city: to a tile, home to its barracks (`atX` -1), or to the building
/// that `atY` names (`atX` -3).
struct SetEntityUnitTarget : DeedOf<SetEntityUnitTargetParams> {
    /// The way that he is shown before he sends it. Without one the refusal says why; when he only lacks the points, it
    /// is all there.
    struct Walk {
        ErrorCodes refusal = kAccepted;
        int commandPoints = 0;
        std::vector<IPoint> tiles{};  // from where the legion stands to the target
    };
    static Walk plan(const Shard& shard, const Player& player, const Params& request, LayerData& data);

    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static ErrorCodes grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);
    static void counts(Player& player, const Params& request, const ReturnData& reply);
};
