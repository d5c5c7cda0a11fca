#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Places.h"
#include "model/records/SessionCalls.h"

// Rules for the places of a player's cities. Each of them is a suburb: it takes one plot of a city on the empire map.
// Founding and moving take two steps: reserving the plot, then occupying it.

/// The price in denarii, paid from the player's fund for founding and moving; -1 = not allowed. `cityID` is the
/// PlayerCityData::ID of the new city, `cityShardID` the place for it.
int getFoundingCost(const Player& player, const MapDefinition& map, int32_t cityID, int64_t cityShardID);
int getMovingCost(const Player& player, const MapDefinition& map, int64_t oldShardID, int64_t newShardID);

/// The lowest price of another city, or of moving a city to a more distant province. If the player has no permission
/// for either, the price of moving after the next permission; 0 = none.
int getNextHomeCost(const Player& player, const MapDefinition& map);

/// Returns the city of the player that can be founded at this place, or nullptr. Of several it is the one with the
/// lowest permission, so that higher ones remain for more distant provinces.
const PlayerCityData* findCityToFound(const Player& player, const MapDefinition& map, int64_t cityShardID);

/// The time from which a city can move again.
DateTime nextMoveOf(const PlayerCityData& city);

/// The time until which a city that has evicted the player stays closed.
DateTime evictionBlockEnd(const Player& player, int64_t shardID);

/// The number of players that a city has room for; plots are numbered from 0.
int countPlots(int64_t cityShardID);

/// Founds a city of the player.
struct AddUserToShard : DeedOf<AddUserToShardParams, Topic::Cities> {
    static ErrorCodes check(const Places& places, const Player& player, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    /// The server builds the forum after the second step.
    static ErrorCodes grant(Places& places, Player& player, const Moment& moment, const Params& request,
                            ReturnData& reply);
    static void apply(Places& places, const ReturnData& granted);
};

/// Moves one of the player's cities to another place, with everything in it.
struct MoveShards : DeedOf<MoveShardsParams, Topic::Cities> {
    static ErrorCodes check(const Places& places, const Player& player, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static ErrorCodes grant(Places& places, Player& player, const Moment& moment, const Params& request,
                            ReturnData& reply);
    static void apply(Places& places, const ReturnData& granted);
};
