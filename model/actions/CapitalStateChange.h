#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Market.h"
#include "model/records/TradeCalls.h"

/// Whoever leads the house of a capital's owner opens its market to all, to his house, or to nobody: for one good, or
/// for `fakeAllCommodities`. Those of the homeland stay open.
struct CapitalStateChange : DeedOf<CapitalStateChangeParams, Topic::Empire> {
    static int64_t marketOf(const Params& request);
    static ErrorCodes check(const Market& market, const Alliances& alliances, const Player& player,
                            const Moment& moment, const Params& request);
    static void grant(Market& market, const Alliances& alliances, const Player& player, const Params& request,
                      ReturnData& reply);
    static void apply(Market& market, const ReturnData& granted);
};
