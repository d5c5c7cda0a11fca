#pragma once

#include "model/records/BuildingCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

/// The player gives goods or coins to a building of the city's centre, unlocks it with imperial points, or has it built
/// up with what all have given.
struct BuildingDonations {
    using Params = BuildingDonationsParams;
    using ReturnData = BuildingDonations_ReturnData;

    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static ErrorCodes grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    /// The reply doesn't tell whose goods they were.
    static void apply(Shard& shard, int64_t userID, const ReturnData& granted);
};
