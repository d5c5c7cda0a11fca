#pragma once

#include "model/records/Empire.h"
#include "model/records/TradeCalls.h"
#include "model/rules/ErrorCodes.h"
#include "world/Database.h"
#include "world/WorldPlan.h"

class World;
struct Citizen;

// clang-format off

/// A village, settlement or stronghold that cities compete for.
RECORD(OwnedPlace, Record,
    (int64_t, shardID),
    (int64_t, ownerShardID, -1),
    (int32_t, captureIPs),  // what stands against whoever wants it
    (std::vector<ShardClaim>, claims),
    (int32_t, cargoes, 100),
    (DateTime, nextRestock))

// clang-format on

/// What belongs to which city on the empire map. Places that nobody has ever touched are not in it.
class Territory {
public:
    Territory(Database& database, const WorldPlan& plan);

    OwnedPlace find(int64_t shardID);
    std::vector<OwnedPlace> all();
    void save(const OwnedPlace& place);

private:
    Database& m_database;
    const WorldPlan& m_plan;
};

/// What collectors find in a place: a village's own goods; settlements have some building material each.
Commodities goodsOf(int64_t shardID);

/// A new city takes what lies beside it and belongs to nobody.
void takeNeighbourhood(World& world, int64_t cityShardID, int numPlaces);

/// A player's city stakes imperial points on a place: as a claim, or to hold what it has.
ErrorCodes stakeClaim(World& world, Citizen& citizen, const SpendIPOnTownClaimParams& request);
/// The points of the claim against those that hold the place. Whoever loses has lost his points, and so has the place.
ErrorCodes attemptCapture(World& world, Citizen& citizen, const AttemptTownCaptureParams& request,
                          AttemptTownCapture_ReturnData& reply);
std::vector<ShardClaim> listClaims(World& world);
