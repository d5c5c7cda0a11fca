#include "model/actions/ManageCapturedBuildings.h"
#include "model/city/Vault.h"
#include "model/rules/Belongings.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/war/Battles.h"
#include "world/war/CityAttacks.h"

namespace {

/// Registers a call that is checked and carried out by a single function.
template <class Request, class Reply>
void add(CallTable& calls, World& world, ErrorCodes (*carryOut)(World&, Citizen&, const Request&, Reply&))
{
    calls.on<Request>([&world, carryOut](Citizen& citizen, const auto& request, auto& reply) {
        if (world.hasEnded()) return setError(reply, ErrorCodes::ERROR_CODE_GENERIC_WORLD_ENDED);
        if (const ErrorCodes refusal = carryOut(world, citizen, request, reply); refusal != kAccepted)
            setError(reply, refusal);
    });
}

/// Returns whether a captured house has room in its city, which needn't be the one that the player is looking at. The
/// house must be in the player's vault.
bool hasRoomAtHome(World& world, const Citizen& citizen, int64_t capturedID)
{
    const auto* captured = findInVault(citizen, capturedID);
    const auto* suburb = findSuburb(citizen, captured->cityID);
    const City* city = suburb ? world.cities.read(suburb->thisShardID) : nullptr;
    return city && !isLimitReached(city->shard, citizen, buildingTypes::House);
}

}

void addBattleCalls(CallTable& calls, World& world)
{
    add(calls, world, preBattle);
    add(calls, world, lockBattle);
    calls.on<ConfirmBattleParams>(
        [](Citizen& citizen, const auto& request, auto&) { confirmBattle(citizen, request); });
    add(calls, world, doBattle);
    add(calls, world, preAttackCity);
    add(calls, world, attackCity);
    calls.on<ManageCapturedBuildingsParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        const bool isToBeTaken = request.action == CapturedBuildingActions::Take &&
                                 ManageCapturedBuildings::check(citizen, world.moment(), request) == kAccepted;
        if (isToBeTaken && !hasRoomAtHome(world, citizen, request.capturedBuildingTransientID))
            return setError(reply, ErrorCodes::ERROR_CODE__MANAGED_CAPTURED_BUILDING__TOO_MANY_HOUSES);
        calls.perform<ManageCapturedBuildings>(citizen, request, reply);
    });
}
