#include "world/CallTable.h"
#include "world/Explorers.h"
#include "world/Territory.h"
#include "world/calls/Topics.h"

void addTerritoryCalls(CallTable& calls, World& world)
{
    const auto orRefuse = [](ErrorCodes refusal, auto& reply) {
        if (refusal != kAccepted) setError(reply, refusal);
    };

    calls.on<GetTownClaimInfoParams>(
        [&world](Citizen&, const auto&, auto& reply) { reply.currentClaims = listClaims(world); });
    calls.on<SpendIPOnTownClaimParams>([&world, orRefuse](Citizen& citizen, const auto& request, auto& reply) {
        orRefuse(stakeClaim(world, citizen, request), reply);
        reply.currentClaims = listClaims(world);
    });
    calls.on<AttemptTownCaptureParams>([&world, orRefuse](Citizen& citizen, const auto& request, auto& reply) {
        orRefuse(attemptCapture(world, citizen, request, reply), reply);
        reply.currentClaims = listClaims(world);
    });

    calls.on<MakeExplorersParams>([&world, orRefuse](Citizen& citizen, const auto& request, auto& reply) {
        orRefuse(makeExplorers(world, citizen, request, reply.numExplorers), reply);
    });
    calls.on<SendExplorersParams>([&world, orRefuse](Citizen& citizen, const auto& request, auto& reply) {
        orRefuse(sendExplorers(world, citizen, request), reply);
        reply.fromShardID = request.thisShardID;
        reply.shardExplorers = citizen.explorers;
    });
    calls.on<CancelExplorersParams>([&world, orRefuse](Citizen& citizen, const auto& request, auto& reply) {
        orRefuse(recallExplorers(world, citizen, request.explorerID), reply);
        reply.explorerID = request.explorerID;
        reply.shardExplorers = citizen.explorers;
    });
}
