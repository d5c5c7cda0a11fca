#pragma once

#include "model/records/ProgressCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

/// Once a day a player is thanked with command points for what others collected in his suburb the day before.
struct CollectDailyCP {
    using Params = CollectDailyCPParams;
    using ReturnData = CollectDailyCP_ReturnData;

    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static ErrorCodes grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, int64_t userID, const ReturnData& granted);
};
