#pragma once

#include "model/actions/Deed.h"
#include "model/records/PoliticsCalls.h"
#include "model/shard/Shard.h"

/// Gives all votes that a citizen has accumulated to a citizen of the same city.
struct CastCityVote : DeedOf<CastCityVoteParams, Topic::Politics> {
    static ErrorCodes check(const Shard& shard, const Player& player, const Moment& moment, const Params& request);
    static void grant(const Shard& shard, const Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, int64_t userID, const ReturnData& granted);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);
};

/// Decisions of a city's leader and deputies about citizens.
struct CityLeaderAction : DeedOf<CityLeaderActionParams, Topic::Politics> {
    static ErrorCodes check(const Shard& shard, const Player& player, const Moment& moment, const Params& request);
    static void grant(Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, int64_t userID, const ReturnData& granted);
};
