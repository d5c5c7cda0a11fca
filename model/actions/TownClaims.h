#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Places.h"
#include "model/records/TradeCalls.h"

// How a city comes to places on the empire map, and keeps them.

/// What a player's cities have staked, as replies carry it: that of others is their secret.
std::vector<ShardClaim> listClaimsFor(const Places& places, int64_t userID);

/// A player's city stakes imperial points on a place: as a claim, or to hold what it has.
struct SpendIPOnTownClaim : DeedOf<SpendIPOnTownClaimParams, Topic::Empire> {
    static ErrorCodes check(const Places& places, const Player& player, const Moment& moment, const Params& request);
    static void grant(Places& places, Player& player, const Params& request, ReturnData& reply);
    static void apply(Places& places, const ReturnData& granted);
    static void counts(Player& player, const Params& request, const ReturnData& reply);
};

/// A claim that holds more points than the place takes it, and keeps the difference there. A refusal costs nothing.
struct AttemptTownCapture : DeedOf<AttemptTownCaptureParams, Topic::Empire> {
    static ErrorCodes check(const Places& places, const Player& player, const Moment& moment, const Params& request);
    static void grant(Places& places, const Player& player, const Moment& moment, const Params& request,
                      ReturnData& reply);
    static void apply(Places& places, const ReturnData& granted);
    static void counts(Player& player, const Params& request, const ReturnData& reply);
};
