#include "model/actions/Collectors.h"
#include "model/actions/TownClaims.h"
#include "world/CallTable.h"
#include "world/calls/Topics.h"

void addTerritoryCalls(CallTable& calls, World& world)
{
    calls.on<GetTownClaimInfoParams>(
        [&world](Citizen&, const auto&, auto& reply) { reply.currentClaims = world.places.listClaims(); });
    calls.on<SpendIPOnTownClaim>();
    calls.on<AttemptTownCapture>();

    calls.on<MakeExplorers>();
    calls.on<SendExplorers>();
    calls.on<CancelExplorersParams>([&calls](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<CancelExplorers>(citizen, request, reply);
        reply.shardExplorers = citizen.explorers;  // who is refused has an old list
    });
}
