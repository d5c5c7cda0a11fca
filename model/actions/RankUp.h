#pragma once

#include "model/actions/Deed.h"
#include "model/actions/Loss.h"
#include "model/records/ResearchCalls.h"

/// The player rises in rank. No reply tells his rank.
struct RankUp : DeedOf<RankUpParams, Topic::Balances> {
    static ErrorCodes check(const Player& player, const Moment& moment);
    static void grant(Player& player, ReturnData& reply);
    /// The reply doesn't tell the research points either.
    static void apply(Player& player, const ReturnData& reply);
    static Undo foretell(Player& player, const Params& request);

    /// The denarii that his treasury can't hold. Points come back by themselves: who is full of them misses none.
    static std::vector<Loss> findLosses(Player player);
};

/// May he rise any further where he lives, whatever it costs?
bool canRankUpInLocation(const Player& player, const Moment& moment);
