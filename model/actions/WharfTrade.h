#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Market.h"
#include "model/records/TradeCalls.h"
#include "model/shard/Shard.h"

/// The player buys goods from his city's wharves, or sells them his own. What finds no room stays where it is. Prices
/// follow what the city's capital has in store.
struct WharfTrade : DeedOf<WharfTradeParams> {
    static int64_t marketOf(const Shard& shard, const Moment& moment)
    {
        return marketOfCity(moment.map, shard.ShardID);
    }
    static ErrorCodes check(const Shard& shard, const Player& player, const Market& market, const Moment& moment,
                            const Params& request);
    static void grant(const Shard& shard, Player& player, const Market& market, const Params& request,
                      ReturnData& reply);
    /// The reply doesn't tell whose store it is.
    static void apply(Shard& shard, int64_t userID, const ReturnData& granted);
    static void counts(Player& player, const Params& request, const ReturnData& reply);

    /// Coins: whole ones, rounded to the wharves' favour.
    static int64_t priceOf(const Shard& shard, const Market& market, const Params& request);
    /// How much of a good can change its owner just now, coins aside.
    static int mostOf(const Shard& shard, const Player& player, Commodities commodity, bool buy);
};
