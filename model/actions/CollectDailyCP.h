#pragma once

#include "model/actions/Deed.h"
#include "model/records/ProgressCalls.h"
#include "model/shard/Shard.h"

/// Claims the daily reward in command points for goods that others collected in the player's suburb the day before.
struct CollectDailyCP : DeedOf<CollectDailyCPParams> {
    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static void grant(const Shard& shard, Player& player);
    static void apply(Shard& shard, int64_t userID, const ReturnData& granted);
};
