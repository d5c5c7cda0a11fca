#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Places.h"
#include "model/records/SessionCalls.h"

// Rules for founding and moving a player's suburbs. A suburb takes one plot of a city, which several players share.
// Both deeds take two steps: reserving the plot, then occupying it; `grant` refuses that if the reservation is lost.

/// The price in coins, paid from the player's fund for founding and moving; -1 = not allowed. `cityID` is the
/// PlayerCityData::ID of the new suburb, `cityShardID` the city that it belongs to.
int getFoundingCost(const Player& player, const MapDefinition& map, int32_t cityID, int64_t cityShardID);
int getMovingCost(const Player& player, const MapDefinition& map, int64_t oldShardID, int64_t newShardID);

/// The lowest price of another suburb, or of moving one to a more distant province. If the player has no permission
/// for either, the price of moving after the next permission; 0 = none.
int getNextHomeCost(const Player& player, const MapDefinition& map);

/// Returns the suburb that the player can found in this city, or nullptr. Of several it is the one with the lowest
/// permission, so that higher ones remain for more distant provinces.
const PlayerCityData* findSuburbToFound(const Player& player, const MapDefinition& map, int64_t cityShardID);

/// Returns whether the player can still move from this city to another one of the homeland. Such a move is free.
bool hasFreeMove(const Player& player, int64_t cityShardID);

/// The time from which a suburb can move again.
DateTime nextMoveOf(const PlayerCityData& suburb);

/// The time until which a city that has evicted the player stays closed.
DateTime evictionBlockEnd(const Player& player, int64_t shardID);

/// Returns why the city is closed to the player, or kAccepted. A suburb also needs a permission and a plot.
ErrorCodes checkCity(const Places& places, const Player& player, DateTime now, int64_t cityShardID);

/// The number of players that a city has room for. Forum slots are numbered from 0, plots from 1.
int countPlots(int64_t cityShardID);

/// Founds a suburb of the player.
struct AddUserToShard : DeedOf<AddUserToShardParams, Topic::Cities> {
    static ErrorCodes check(const Places& places, const Player& player, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    /// The server builds the forum after the second step.
    static ErrorCodes grant(Places& places, Player& player, const Moment& moment, const Params& request,
                            ReturnData& reply);
    static void apply(Places& places, const ReturnData& granted);
};

/// Moves one of the player's suburbs to another city, with everything in it.
struct MoveShards : DeedOf<MoveShardsParams, Topic::Cities> {
    static ErrorCodes check(const Places& places, const Player& player, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static ErrorCodes grant(Places& places, Player& player, const Moment& moment, const Params& request,
                            ReturnData& reply);
    static void apply(Places& places, const ReturnData& granted);
};
