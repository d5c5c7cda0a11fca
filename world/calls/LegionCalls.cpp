#include "model/records/LegionCalls.h"

#include "model/actions/SetEntityUnitTarget.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Troops.h"
#include "world/CallTable.h"
#include "world/Legions.h"
#include "world/Travel.h"
#include "world/calls/Topics.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

Cohort_FormationSetup* findCohort(Legion& legion, int64_t setupID)
{
    const auto found = std::ranges::find(*legion.formations, setupID, &Cohort_FormationSetup::setupID);
    return found != legion.formations->end() ? &*found : nullptr;
}

void fill(Citizen& citizen, Cohort_FormationSetup& cohort, TroopTypes troop, double cost)
{
    citizen.coinBase -= cost;
    cohort.troopType = troop;
    cohort.softCap = cohort.currentOccupancy = getFormationNumTroops(static_cast<eTroopType>(troop));
}

ErrorCodes setFormation(Citizen& citizen, const SetFormationParams& request)
{
    Legion* legion = findLegion(citizen, request.legionID);
    if (!legion) return ERROR_CODE_SET_FORMATION__NO_LEGION;
    Cohort_FormationSetup* cohort = findCohort(*legion, request.setupID);
    if (!cohort) return ERROR_CODE_SET_FORMATION__INVALID_FORMATIONSETUPID;
    if (request.troopType == TroopTypes::Captain || GetResearchFromTroopType(request.troopType) == Researches::NONE)
        return ERROR_CODE_SET_FORMATION__INVALID_TROOP_TYPE;
    if (!canMakeTroop(citizen.researches, request.troopType))
        return ERROR_CODE_SET_FORMATION__TROOP_TYPE_NOT_RESEARCHED;
    const int cost =
        getCohortCost(eTroopType(toInt(cohort->troopType)), cohort->currentOccupancy,
                      eTroopType(toInt(request.troopType)), getAttackerResearchesFromResearchList(citizen.researches));
    if (cohort->troopType == request.troopType && cohort->currentOccupancy >= cohort->softCap)
        return ERROR_CODE_SET_FORMATION__NO_FILL_NEEDED;
    if (citizen.coinBase < cost) return ERROR_CODE_SET_FORMATION__NOT_ENOUGH_COIN;
    fill(citizen, *cohort, request.troopType, cost);
    legion->healthPercent = getHealthPercent(*legion);
    return kAccepted;
}

ErrorCodes fillAll(Citizen& citizen, int legionID)
{
    Legion* legion = findLegion(citizen, legionID);
    if (!legion) return ERROR_CODE_APPLY_FORMATIONS__NO_LEGION;
    const auto levels = getAttackerResearchesFromResearchList(citizen.researches);
    const auto costOf = [&](const Cohort_FormationSetup& cohort) {
        const auto troop = eTroopType(toInt(cohort.troopType));
        return toInt(troop) > 0 ? GetTroopCost(troop, cohort.currentOccupancy, levels) : 0;
    };
    int cost = 0;
    for (const Cohort_FormationSetup& cohort : *legion->formations) cost += costOf(cohort);
    if (cost > citizen.coinBase) return ERROR_CODE_SET_FORMATION__NOT_ENOUGH_COIN;
    for (Cohort_FormationSetup& cohort : *legion->formations)
        if (toInt(cohort.troopType) > 0) fill(citizen, cohort, cohort.troopType, costOf(cohort));
    legion->healthPercent = getHealthPercent(*legion);
    return kAccepted;
}

}

void addLegionCalls(CallTable& calls, World& world)
{
    calls.on<MoveLegionParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (const ErrorCodes refusal = moveLegion(world, citizen, request, reply); refusal != kAccepted)
            setError(reply, refusal);
    });
    calls.on<CancelMoveLegionParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        Legion* legion = findLegion(citizen, request.legionID);
        const ErrorCodes refusal = legion ? cancelMove(world, *legion) : ERROR_CODE_MOVE_LEGION__UNKNOWN_LEGION;
        if (legion) reply.legion = *legion;
        if (refusal != kAccepted) setError(reply, refusal);
    });

    // On a city's map it is a deed; an order to leave it, or to come home from elsewhere, concerns the empire.
    calls.on<SetEntityUnitTargetParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        constexpr int home = -1, leave = -2;
        const City* city = world.city(request.thisShardID);
        const auto marker = city ? city->shard.getEPtr(request.thisEntityID) : std::nullopt;
        Legion* legion = findLegion(citizen, marker ? marker->E4_LegionOrArmyID() : request.legionID);
        if (!legion || legion->currentShard != request.thisShardID)
            return setError(reply, ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_YOUR_LEGION);
        const bool goesHome = request.atX == home && legion->homeShard != request.thisShardID;
        if (request.atX != leave && !goesHome) return calls.perform<SetEntityUnitTarget>(citizen, request, reply);

        reply.entityID = legion->currentShardEntityID;
        if (legion->currentShard > 0)
            if (const ErrorCodes refusal = leaveShard(world, citizen, *legion); refusal != kAccepted)
                return setError(reply, refusal);
        if (goesHome) {
            MoveLegionParams march;
            march.legionID = legion->legionID;
            march.targetShardID = legion->homeShard;
            MoveLegion_ReturnData marched;
            if (const ErrorCodes refusal = moveLegion(world, citizen, march, marched); refusal != kAccepted)
                return setError(reply, refusal);
        }
        reply.returningHome = goesHome;
        reply.shardID = request.thisShardID;
        reply.updateID = world.updateID();
        reply.leavingShard = reply.entityID > 0;
        reply.legion = *legion;
    });

    calls.on<GetUserLegionsParams>([](Citizen& citizen, const auto&, auto& reply) { reply.legions = citizen.legions; });

    calls.on<SetFormationParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (const ErrorCodes refusal = setFormation(citizen, request); refusal != kAccepted)
            return setError(reply, refusal);
        updateMarker(world, citizen, request.legionID);
        reply.legions = citizen.legions;
        reply.updateID = world.updateID();
    });
    calls.on<ApplyFormationsParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (const ErrorCodes refusal = fillAll(citizen, request.legionID); refusal != kAccepted)
            return setError(reply, refusal);
        updateMarker(world, citizen, request.legionID);
        reply.legions = citizen.legions;
        reply.updateID = world.updateID();
    });
    calls.on<SwapCohortsParams>([](Citizen& citizen, const auto& request, auto& reply) {
        Legion* legion = findLegion(citizen, request.legionID);
        Cohort_FormationSetup* one = legion ? findCohort(*legion, request.setupID1) : nullptr;
        Cohort_FormationSetup* other = legion ? findCohort(*legion, request.setupID2) : nullptr;
        if (!one || !other)
            return setError(reply, legion ? ERROR_CODE_SET_FORMATION__INVALID_FORMATIONSETUPID
                                          : ERROR_CODE_SET_FORMATION__NO_LEGION);
        std::swap(*one, *other);
        reply.legion = *legion;
    });

    // The legion of a barracks: it is raised when these have been built.
    calls.on<GetHomeShardLegionParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        City* city = world.city(request.thisShardID);
        if (!city) return setError(reply, ERROR_CODE_GENERIC_INVALID_SHARD);
        raiseMissingLegions(citizen, city->shard);
        for (const Legion& legion : citizen.legions)
            if (legion.homeShard == request.thisShardID) reply.legion = legion;
    });

    calls.on<LegionNamesParams>([&world](Citizen&, const auto& request, auto& reply) {
        reply.legionIDs.emplace();
        reply.usernames.emplace();
        for (const int64_t userID : world.citizens.ids()) {
            const Citizen* owner = world.citizens.read(userID);
            if (!owner) continue;
            for (const Legion& legion : owner->legions) {
                if (request.legionID > 0 ? legion.legionID != request.legionID : legion.currentShard != request.shardID)
                    continue;
                reply.legionIDs->push_back(legion.legionID);
                reply.usernames->push_back(owner->userName);
            }
        }
    });
    calls.on<RefreshDefenseSetupsParams>(
        [](Citizen&, const auto&, auto& reply) { reply.forts.emplace(); });  // nobody has planned any yet
}
