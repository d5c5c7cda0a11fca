#pragma once

#include "model/actions/Deed.h"
#include "model/records/ProgressCalls.h"
#include "model/shard/Shard.h"

/// Once a day a player is thanked with command points for what others collected in his suburb the day before.
struct CollectDailyCP : DeedOf<CollectDailyCPParams> {
    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static void grant(const Shard& shard, Player& player);
    static void apply(Shard& shard, int64_t userID, const ReturnData& granted);
};
