#pragma once

#include "model/actions/Deed.h"
#include "model/politics/Senate.h"
#include "model/records/TradeCalls.h"
#include "model/rules/Store.h"

#include <span>

// The senate's hall of tribute: five shelves of goods, `slot` 1 … 5. Senators take goods from one of them when their
// turn comes, and vote for the next contents of the third and fourth shelf.

// The shelves with a vote. Only senators in the upper chamber and the circle vote for the fourth one.
constexpr int kThirdShelf = 3;
constexpr int kFourthShelf = 4;

/// Returns the member that stores a senator's vote for a shelf, or nullptr for a shelf without a vote.
auto voteOf(int slot) -> Commodities TributeTurn::*;
/// The commodities that can be voted for; empty for shelves without a vote.
std::span<const Commodities> getTributeHallVoteCommodities(int slot);
/// Returns a senator's turn after the hall was restocked. The emperor's row begins, and each row behind it has its turn
/// 15 minutes after the one before. Players without a seat get no turn.
TributeTurn turnAfterRestocking(const Senate& senate, int64_t userID, DateTime restocked);
/// Returns whether the senator's turn has come and hasn't been used.
bool CanCollectFromTributeHall(const Player& player, DateTime now);

/// Delivers the goods of a shelf to one of the senator's cities.
struct CollectTribute : DeedOf<TributeHall_CollectCommodityParams, Topic::Senate> {
    static int64_t cityOfStore(const Params& request) { return request.thisShardID; }

    static ErrorCodes check(const Senate& senate, const Player& player, const Store& store, const Moment& moment,
                            const Params& request);
    static void grant(Player& player, Store& store, const Moment& moment, const Params& request, ReturnData& reply);
    static void apply(Player& player, const ReturnData& granted);
};

/// Casts a senator's vote for the next contents of a shelf.
struct CastTributeVote : DeedOf<TributeHall_CastVoteParams, Topic::Senate> {
    static ErrorCodes check(const Senate& senate, const Player& player, const Params& request);
    static void grant(Player& player, const Params& request);
    static Undo predict(Player& player, const Params& request);
};
