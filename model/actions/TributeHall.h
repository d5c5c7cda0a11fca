#pragma once

#include "model/actions/Deed.h"
#include "model/politics/Senate.h"
#include "model/records/TradeCalls.h"
#include "model/rules/Store.h"

#include <span>

// The senate's hall of tribute: five shelves of goods. A senator takes one of them when his turn comes, and votes for
// what the third and the fourth hold next.

/// What may be voted for; nothing for other shelves.
std::span<const Commodities> getTributeHallVoteCommodities(int slot);
/// His turn has come, and he hasn't used it yet.
bool CanCollectFromTributeHall(const Player& player, DateTime now);

/// A senator has one of the shelves brought to a city of his.
struct CollectTribute : DeedOf<TributeHall_CollectCommodityParams, Topic::Senate> {
    static int64_t storeOf(const Params& request) { return request.thisShardID; }

    static ErrorCodes check(const Senate& senate, const Player& player, const Store& store, const Moment& moment,
                            const Params& request);
    static void grant(Player& player, Store& store, const Moment& moment, const Params& request, ReturnData& reply);
    static void apply(Player& player, const ReturnData& reply);
};

/// A senator says what a shelf shall hold next.
struct CastTributeVote : DeedOf<TributeHall_CastVoteParams, Topic::Senate> {
    static ErrorCodes check(const Senate& senate, const Player& player, const Params& request);
    static void grant(Player& player, const Params& request);
    static Undo foretell(Player& player, const Params& request);
};
