#include "world/Battles.h"
#include "world/CallTable.h"
#include "world/CapturedHouses.h"
#include "world/CityAttacks.h"
#include "world/calls/Topics.h"

namespace {

/// These decide and answer in one go.
template <class Request, class Reply>
void add(CallTable& calls, World& world, ErrorCodes (*decide)(World&, Citizen&, const Request&, Reply&))
{
    calls.on<Request>([&world, decide](Citizen& citizen, const auto& request, auto& reply) {
        if (world.hasEnded()) return setError(reply, ErrorCodes::ERROR_CODE_GENERIC_WORLD_ENDED);
        if (const ErrorCodes refusal = decide(world, citizen, request, reply); refusal != kAccepted)
            setError(reply, refusal);
    });
}

}

void addBattleCalls(CallTable& calls, World& world)
{
    add(calls, world, preBattle);
    add(calls, world, lockBattle);
    add(calls, world, doBattle);
    add(calls, world, preAttackCity);
    add(calls, world, attackCity);
    add(calls, world, manageCapturedBuildings);
}
