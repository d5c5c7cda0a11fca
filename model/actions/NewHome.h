#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Places.h"
#include "model/records/SessionCalls.h"

// Where a player's cities may stand. Founding and moving have two steps: the plot is held for him, then he moves in.

/// In denarii of his fund; -1 = he can't.
int getFoundingCost(const Player& player, const MapDefinition& map, int32_t cityID, int64_t cityShardID);
int getMovingCost(const Player& player, const MapDefinition& map, int64_t oldShardID, int64_t newShardID);

/// The least that a further city of his, or one that moves further out, takes. Without leave for either: what he will
/// need for the next permission's move; 0 = there is none.
int getNextHomeCost(const Player& player, const MapDefinition& map);

/// The free one of his five cities that suits a place best: that which may stand least far out. None = no city can.
const PlayerCityData* findCityToFound(const Player& player, const MapDefinition& map, int64_t cityShardID);

/// When a city may move again.
DateTime nextMoveOf(const PlayerCityData& city);

/// How many live in a city at most; plots are numbered from 0.
int countPlots(int64_t cityShardID);

/// The player founds a city beside others.
struct AddUserToShard : DeedOf<AddUserToShardParams, Topic::Cities> {
    static ErrorCodes check(const Places& places, const Player& player, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    /// The server builds his forum after the second step.
    static ErrorCodes grant(Places& places, Player& player, const Moment& moment, const Params& request,
                            ReturnData& reply);
    static void apply(Places& places, const ReturnData& granted);
};

/// One of his cities moves to another place, with all that belongs to it.
struct MoveShards : DeedOf<MoveShardsParams, Topic::Cities> {
    static ErrorCodes check(const Places& places, const Player& player, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static ErrorCodes grant(Places& places, Player& player, const Moment& moment, const Params& request,
                            ReturnData& reply);
    static void apply(Places& places, const ReturnData& granted);
};
