#pragma once

#include "model/records/TradeCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

/// The player buys goods from his city's wharves, or sells them his own. What finds no room stays where it is.
struct WharfTrade {
    using Params = WharfTradeParams;
    using ReturnData = WharfTrade_ReturnData;

    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static ErrorCodes grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    /// The reply doesn't tell whose store it is.
    static void apply(Shard& shard, int64_t userID, const ReturnData& granted);
};
