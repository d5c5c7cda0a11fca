#include "model/actions/Collectors.h"
#include "model/actions/TownClaims.h"
#include "model/records/BattleCalls.h"
#include "model/rules/ShardIdentifier.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/empire/Territory.h"

#include <algorithm>

using namespace ShardIdentifier;

static int pointsSent(const World& world, int64_t place, int64_t city)
{
    const Place* claimed = world.places.find(place);
    if (!claimed) return 0;
    const auto claim = std::ranges::find(claimed->claims, city, &ShardClaim::claimerShardID);
    return claim != claimed->claims.end() ? claim->numIPs : 0;
}

/// Reports an attempt to take a place to both sides. A success costs both as many points as the place held, a failure
/// none.
static void reportCapture(World& world, Citizen& claimer, int64_t owner, int claimed,
                          const AttemptTownCapture_ReturnData& reply)
{
    const int64_t place = reply.claimedShardID;
    const bool isTaken = reply.captureSucceeded;
    Report facts;
    facts.reportData1 = isTaken ? claimed - reply.remainingIP : reply.remainingIP;
    facts.reportData2 = isTaken ? facts.reportData1 : 0;
    facts.mapX = claimed;
    facts.mapY = facts.reportData2;
    reportToResident(world, claimer, reply.claimerShardID, reportOfClaim(place, true, isTaken), place, facts);
    if (owner <= 0) return;
    facts.otherUserID = claimer.userID;
    facts.otherUsername = claimer.userName;
    reportToResidents(world, owner, reportOfClaim(place, false, isTaken), place, facts);
}

void addTerritoryCalls(CallTable& calls, World& world)
{
    calls.on<GetTownClaimInfoParams>([&world](Citizen& citizen, const auto&, auto& reply) {
        reply.currentClaims = listClaimsFor(world.places, citizen.userID);
    });
    calls.on<SpendIPOnTownClaim>();
    calls.on<AttemptTownCaptureParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        const int64_t owner = world.places.ownerOf(request.targetShardID);
        const int claimed = pointsSent(world, request.targetShardID, request.currentShardID);
        calls.perform<AttemptTownCapture>(citizen, request, reply);
        if (!reply.Success) return;
        if (reply.captureSucceeded) applyOwnerChange(world, reply.claimedShardID, owner);
        reportCapture(world, citizen, owner, claimed, reply);
    });

    // Returns which barbarians before a place are locked by a battle.
    calls.on<GetLocksOnShardParams>([&world](Citizen&, const auto& request, auto& reply) {
        reply.shardID = request.thisShardID;
        reply.invasions.emplace();
        reply.lockTimes.emplace();
        for (const ClientInvasionData& army : world.places.invasions) {
            if (getXYID(army.DestShard) != getXYID(request.thisShardID)) continue;
            reply.invasions->push_back(army.InvasionID);
            reply.lockTimes->push_back(army.battleLock);
        }
    });

    calls.on<MakeExplorers>();
    // Also after a refusal, as the client's list is out of date: the answer to an earlier order was lost.
    calls.on<SendExplorersParams>([&calls](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<SendExplorers>(citizen, request, reply);
        reply.shardExplorers = citizen.explorers;  // also after a refusal, as the client's list is out of date
    });
    calls.on<CancelExplorersParams>([&calls](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<CancelExplorers>(citizen, request, reply);
        reply.shardExplorers = citizen.explorers;  // also after a refusal, as the client's list is out of date
    });
}
