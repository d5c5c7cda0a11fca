#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Market.h"
#include "model/records/TradeCalls.h"

/// Opens a capital's market to everyone, to the owner's house, or to no one: for one commodity, or for all with
/// `fakeAllCommodities`. Only the leaders of the owner's house can do this, or those of any house if the owner
/// has none. Capitals of the homeland stay open.
struct CapitalStateChange : DeedOf<CapitalStateChangeParams, Topic::Empire> {
    /// Returns the ID of the capital, or 0 if the request names another place.
    static int64_t marketOf(const Params& request) { return marketAt(request.capitalShardID); }
    static ErrorCodes check(const Market& market, const Alliances& alliances, const Player& player,
                            const Moment& moment, const Params& request);
    static void grant(Market& market, const Alliances& alliances, const Player& player, const Params& request,
                      ReturnData& reply);
    static void apply(Market& market, const ReturnData& granted);
};
