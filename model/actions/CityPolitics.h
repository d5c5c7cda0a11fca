#pragma once

#include "model/Topic.h"
#include "model/actions/Moment.h"
#include "model/records/PoliticsCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

/// A citizen gives all the votes that he has saved up to somebody of his city.
struct CastCityVote {
    using Params = CastCityVoteParams;
    using ReturnData = CastCityVote_ReturnData;
    static constexpr Topic topic = Topic::Politics;

    static ErrorCodes check(const Shard& shard, const Player& player, const Moment& moment, const Params& request);
    static ErrorCodes grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, int64_t userID, const ReturnData& reply);
    static void counts(Player& player, const Params& request, const ReturnData& reply);
};

/// What a city's leader and his deputies decide about its citizens.
struct CityLeaderAction {
    using Params = CityLeaderActionParams;
    using ReturnData = CityLeaderAction_ReturnData;
    static constexpr Topic topic = Topic::Politics;

    static ErrorCodes check(const Shard& shard, const Player& player, const Moment& moment, const Params& request);
    static ErrorCodes grant(Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, int64_t userID, const ReturnData& reply);
};
