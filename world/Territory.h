#pragma once

#include "model/records/Empire.h"
#include "model/records/TradeCalls.h"
#include "model/rules/ErrorCodes.h"

class World;
struct Citizen;

/// What collectors find in a place: a village's own goods; settlements have some building material each.
Commodities goodsOf(int64_t shardID);

/// Villages and settlements beside what a city has that belong to nobody. Those near no other city come first.
std::vector<int64_t> listFreePlaces(const World& world, int64_t cityShardID);
/// A new city has two of them.
void takeNeighbourhood(World& world, int64_t cityShardID);

/// A player's city stakes imperial points on a place: as a claim, or to hold what it has.
ErrorCodes stakeClaim(World& world, Citizen& citizen, const SpendIPOnTownClaimParams& request);
/// The points of the claim against those that hold the place. Whoever loses has lost his points, and so has the place.
ErrorCodes attemptCapture(World& world, Citizen& citizen, const AttemptTownCaptureParams& request,
                          AttemptTownCapture_ReturnData& reply);
std::vector<ShardClaim> listClaims(World& world);
