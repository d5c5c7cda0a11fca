#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Places.h"
#include "model/records/TradeCalls.h"

// How cities capture places on the empire map and hold them.

/// Returns the claims of the player's cities. Claims of other cities are secret.
std::vector<ShardClaim> listClaimsFor(const Places& places, int64_t userID);
/// Returns the imperial points in a city's open claims. They stay with the city when a player leaves it.
int countPointsInClaims(const Places& places, int64_t cityShardID);
/// Returns the imperial points in a city's claim to the place.
int claimedPoints(const Place& place, int64_t cityShardID);
/// Returns the points that a claim to the place has to exceed.
int pointsToExceed(const Place& place);
/// Returns how many points the city's claim lacks for a capture; below 1 = none.
int countMissingPoints(const Place& place, int64_t cityShardID);

/// Spends imperial points of a player on a place: for a claim of the player's city, or to strengthen a place that it
/// holds.
struct SpendIPOnTownClaim : DeedOf<SpendIPOnTownClaimParams, Topic::Empire> {
    static ErrorCodes check(const Places& places, const Player& player, const Moment& moment, const Params& request);
    static void grant(Places& places, Player& player, const Params& request, ReturnData& reply);
    static void apply(Places& places, const ReturnData& granted);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);
};

/// Captures a place for a city whose claim exceeds the points that protect the place. The difference protects it for
/// the new owner. A failed attempt costs nothing.
struct AttemptTownCapture : DeedOf<AttemptTownCaptureParams, Topic::Empire> {
    static ErrorCodes check(const Places& places, const Player& player, const Moment& moment, const Params& request);
    static void grant(Places& places, const Player& player, const Moment& moment, const Params& request,
                      ReturnData& reply);
    static void apply(Places& places, const ReturnData& granted);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);
};
