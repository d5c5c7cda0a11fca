#include "world/Battles.h"
#include "world/CallTable.h"
#include "world/CapturedHouses.h"
#include "world/CityAttacks.h"
#include "world/calls/Topics.h"

void addBattleCalls(CallTable& calls, World& world)
{
    calls.on<PreBattleParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (const ErrorCodes refusal = preBattle(world, citizen, request, reply); refusal != kAccepted)
            setError(reply, refusal);
    });
    calls.on<LockBattleParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (const ErrorCodes refusal = lockBattle(world, citizen, request, reply); refusal != kAccepted)
            setError(reply, refusal);
    });
    calls.on<DoBattleParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (const ErrorCodes refusal = doBattle(world, citizen, request, reply); refusal != kAccepted)
            setError(reply, refusal);
    });
    calls.on<PreAttackCityParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (const ErrorCodes refusal = preAttackCity(world, citizen, request, reply); refusal != kAccepted)
            setError(reply, refusal);
    });
    calls.on<AttackCityParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (const ErrorCodes refusal = attackCity(world, citizen, request, reply); refusal != kAccepted)
            setError(reply, refusal);
    });
    calls.on<ManageCapturedBuildingsParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (const ErrorCodes refusal = manageCapturedBuildings(world, citizen, request, reply); refusal != kAccepted)
            setError(reply, refusal);
    });
}
