#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Market.h"
#include "model/records/TradeCalls.h"
#include "model/shard/Shard.h"

/// Buys goods from the wharves of the player's city or sells goods to them, up to the available capacity. Prices depend
/// on the stock of the city's capital.
struct WharfTrade : DeedOf<WharfTradeParams> {
    /// Returns the ID of the capital that the city trades with.
    static int64_t marketOf(const Shard& shard, const Moment& moment)
    {
        return marketOfCity(moment.map, shard.ShardID);
    }
    static ErrorCodes check(const Shard& shard, const Player& player, const Market& market, const Moment& moment,
                            const Params& request);
    static void grant(const Shard& shard, Player& player, const Market& market, const Params& request,
                      ReturnData& reply);
    /// The reply doesn't contain the player, so the user ID is passed.
    static void apply(Shard& shard, int64_t userID, const ReturnData& granted);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);

    /// The price in whole coins, rounded in favour of the wharves.
    static int64_t priceOf(const Shard& shard, const Market& market, const Params& request);
    /// The amount that can be traded at present, regardless of coins.
    static int maxAmount(const Shard& shard, const Player& player, Commodities commodity, bool buy);
};
