#include "model/actions/Collectors.h"
#include "model/actions/TownClaims.h"
#include "model/records/BattleCalls.h"
#include "model/rules/ShardIdentifier.h"
#include "world/CallTable.h"
#include "world/Territory.h"
#include "world/calls/Topics.h"

using namespace ShardIdentifier;

/// What both sides read when a place has changed hands.
static ReportTypes reportOf(int64_t place, bool isAttacker)
{
    using enum ReportTypes;
    if (isCapitalShard(place)) return isAttacker ? Capital_Claim_Attack_Success : Capital_Claim_Defend_Fail;
    if (isBarbarianStrongholdShard(place))
        return isAttacker ? Strongholds_Claim_Attack_Success : Strongholds_Claim_Defend_Fail;
    if (isResourceShard(place)) return isAttacker ? Town_Claim_Attack_Success : Town_Claim_Defend_Fail;
    return isAttacker ? Village_Claim_Attack_Success : Village_Claim_Defend_Fail;
}

/// The city's legions that took the place defend it from now on.
static void keepWatch(World& world, int64_t place, int64_t city)
{
    for (const Legion* there : world.placesWithLegions().legionsAt(place, world.now()))
        if (there->homeShard == city)
            for (Legion& legion : world.citizens.find(there->UserID)->legions)
                if (legion.legionID == there->legionID) legion.hostile = false;
}

void addTerritoryCalls(CallTable& calls, World& world)
{
    calls.on<GetTownClaimInfoParams>(
        [&world](Citizen&, const auto&, auto& reply) { reply.currentClaims = world.places.listClaims(); });
    calls.on<SpendIPOnTownClaim>();
    calls.on<AttemptTownCaptureParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        const int64_t before = world.places.ownerOf(request.targetShardID);
        calls.perform<AttemptTownCapture>(citizen, request, reply);
        if (!reply.Success || !reply.captureSucceeded) return;
        keepWatch(world, reply.claimedShardID, reply.claimerShardID);
        tellCity(world, reply.claimerShardID, reportOf(reply.claimedShardID, true), reply.claimedShardID);
        if (before > 0) tellCity(world, before, reportOf(reply.claimedShardID, false), reply.claimedShardID);
    });

    // Which of the barbarians before a place somebody fights just now.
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
    calls.on<SendExplorers>();
    calls.on<CancelExplorersParams>([&calls](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<CancelExplorers>(citizen, request, reply);
        reply.shardExplorers = citizen.explorers;  // who is refused has an old list
    });
}
