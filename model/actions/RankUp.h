#pragma once

#include "model/actions/Deed.h"
#include "model/actions/Loss.h"
#include "model/records/ResearchCalls.h"

/// Raises the player's rank by one. The reply doesn't contain the rank, which predict() has raised before.
struct RankUp : DeedOf<RankUpParams, Topic::Balances> {
    static ErrorCodes check(const Player& player, const Moment& moment);
    static void grant(Player& player, ReturnData& reply);
    /// Adds the research points, which the reply doesn't contain either.
    static void apply(Player& player, const ReturnData& granted);
    static Undo predict(Player& player, const Params& request);

    /// The coins of the reward for which the player has no room. Lost points don't count: they refill within the
    /// hour, and are lost at nearly every rank.
    static std::vector<Loss> findLosses(Player player);
};

/// Returns whether the player can reach a higher rank at the present location, regardless of the price.
bool canRankUpInLocation(const Player& player, const Moment& moment);
