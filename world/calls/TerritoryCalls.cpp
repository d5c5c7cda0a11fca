#include "model/actions/Collectors.h"
#include "model/actions/TownClaims.h"
#include "model/records/BattleCalls.h"
#include "model/rules/ShardIdentifier.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/empire/Territory.h"
#include "world/politics/Merits.h"

using namespace ShardIdentifier;

namespace {

/// Reports an attempt to take a place to both sides. A success costs both as many points as the owner had there, a
/// failure none.
void reportCapture(World& world, Citizen& claimer, int64_t formerOwner, int claimPoints,
                   const AttemptTownCapture_ReturnData& reply)
{
    const int64_t placeID = reply.claimedShardID;
    const bool isTaken = reply.captureSucceeded;
    // `remainingIP` is what is left of the claim after a success, and what the place still holds after a failure.
    const int loss = isTaken ? claimPoints - reply.remainingIP : 0;
    Report facts = describeClaim(formerOwner, claimPoints, loss);
    if (formerOwner > 0 && !isTaken) facts.reportData1 = reply.remainingIP;
    const ReportTypes claimersReport = claimReportType(placeID, /*isAttacker=*/true, isTaken);
    reportToResident(world, claimer, claimersReport, placeID, facts);
    setOther(facts, claimer);
    if (isTaken) reportToResidents(world, reply.claimerShardID, claimersReport, placeID, facts, &claimer);
    if (formerOwner < 1) return;
    reportToResidents(world, formerOwner, claimReportType(placeID, /*isAttacker=*/false, isTaken), placeID, facts);
}

}

void addTerritoryCalls(CallTable& calls, World& world)
{
    calls.on<GetTownClaimInfoParams>([&world](Citizen& citizen, const auto&, auto& reply) {
        reply.currentClaims = listClaimsFor(world.places, citizen.userID);
    });
    calls.on<SpendIPOnTownClaim>();
    calls.on<AttemptTownCaptureParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        const int64_t formerOwner = world.places.ownerOf(request.targetShardID);
        const int claimPoints = claimedPoints(world.places.stateOf(request.targetShardID), request.currentShardID);
        calls.perform<AttemptTownCapture>(citizen, request, reply);
        if (!reply.Success) return;
        if (reply.captureSucceeded) {
            applyOwnerChange(world, reply.claimedShardID, formerOwner);
            recordService(world, citizen, reply.claimerShardID);
        }
        reportCapture(world, citizen, formerOwner, claimPoints, reply);
    });

    // Returns the barbarian armies that attack a place, each with the time when its lock ends. Without a lock this time
    // is past.
    calls.on<GetLocksOnShardParams>([&world](Citizen&, const auto& request, auto& reply) {
        reply.shardID = request.thisShardID;
        reply.invasions.emplace();
        reply.lockTimes.emplace();
        for (const ClientInvasionData& invasion : world.places.invasions) {
            if (!isSamePlace(invasion.DestShard, request.thisShardID)) continue;
            reply.invasions->push_back(invasion.InvasionID);
            reply.lockTimes->push_back(invasion.battleLock);
        }
    });

    calls.on<MakeExplorers>();
    // Refusals also contain the player's collectors: if an earlier answer was lost, the client's list is out of date.
    calls.on<SendExplorersParams>([&calls](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<SendExplorers>(citizen, request, reply);
        reply.shardExplorers = citizen.explorers;
    });
    calls.on<CancelExplorersParams>([&calls](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<CancelExplorers>(citizen, request, reply);
        reply.shardExplorers = citizen.explorers;
    });
}
