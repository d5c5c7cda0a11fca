#include "model/records/LegionCalls.h"

#include "model/actions/Cohorts.h"
#include "model/actions/LegionOrders.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/layer/Combat.h"
#include "model/rules/Belongings.h"
#include "model/rules/Legions.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/war/CityAttacks.h"
#include "world/war/Legions.h"
#include "world/war/SacredSpaces.h"
#include "world/war/Travel.h"

using enum ErrorCodes;

namespace {

/// Sends a legion to a place of the empire map, or leads it into the place before which it stands.
void moveOnEmpireMap(CallTable& calls, World& world, Citizen& citizen, const MoveLegionParams& request,
                     MoveLegion_ReturnData& reply)
{
    Legion* legion = findLegion(citizen, request.legionID);
    const bool wasHostileHere = legion && legion->hostile;
    calls.perform<MoveLegion>(citizen, request, reply);
    if (!reply.Success) return;
    if (!MoveLegion::entersPlace(request)) return recordHostilityAtStart(citizen, *legion, wasHostileHere);
    const int side = int(request.targetShardID);  // where it enters, see MoveLegion::entersPlace()
    if (const ErrorCodes refusal = enterPlace(world, citizen, *legion, side, reply); refusal != kAccepted)
        setError(reply, refusal);
}

/// Moves a legion on a city's map. Orders to leave it, or to return home from elsewhere, concern the empire map.
void moveInCity(CallTable& calls, World& world, Citizen& citizen, const SetEntityUnitTargetParams& request,
                SetEntityUnitTarget_ReturnData& reply)
{
    const City* city = world.cities.read(request.thisShardID);
    const auto marker = city ? city->shard.findEntity(request.thisEntityID) : std::nullopt;
    Legion* legion = findLegion(citizen, marker ? markedLegionID(*marker) : request.legionID);
    if (!legion || legion->currentShard != request.thisShardID)
        return setError(reply, ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_YOUR_LEGION);
    const bool goesHome = request.atX == SetEntityUnitTarget::kGoHome && legion->homeShard != request.thisShardID;
    if (request.atX != SetEntityUnitTarget::kLeaveMap && !goesHome)
        return calls.perform<SetEntityUnitTarget>(citizen, request, reply);

    if (isAttackingCity(*legion)) {  // the player gives up an attack
        if (isLockedInBattle(*legion, world.now()))
            return setError(reply, ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_CURRENTLY_AVAILABLE);
        reply.entityID = legion->currentShardEntityID;
        reply.leavingShard = true;
        endCityAttack(world, citizen, *legion);
    } else if (isInCity(*legion)) {  // otherwise it is on the empire map already
        calls.perform<LeaveCity>(citizen, request, reply);
        if (reply.Success) leaveLane(world, request.thisShardID, *legion);
    }
    if (!reply.Success) return;
    if (goesHome) {
        const MoveLegionParams march = ReturnLegionToBarracks::marchOf(*legion);
        MoveLegion_ReturnData marchReply;
        moveOnEmpireMap(calls, world, citizen, march, marchReply);
        if (!marchReply.Success) return setError(reply, ErrorCodes(marchReply.ErrorCode));
        // In spite of its name, this time is set for every march home.
        if (!MoveLegion::entersPlace(march)) legion->CounterAttackReturnHomeTime = legion->arrivalTime;
    }
    reply.returningHome = goesHome;
    reply.shardID = request.thisShardID;
    reply.updateID = world.updateID();
    reply.legion = *legion;
    const bool hasEnteredHome = isInCity(*legion);  // then moveOnEmpireMap() has counted the return
    if (!hasEnteredHome) ReturnLegionToBarracks::updateStatistics(citizen, request, reply);
}

}

void addLegionCalls(CallTable& calls, World& world)
{
    // A legion's marker on the map shows its strength, so it changes with the formation.
    calls.on<SetFormationParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<SetFormation>(citizen, request, reply);
        updateMarker(world, citizen, request.legionID);
    });
    calls.on<ApplyFormationsParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<ApplyFormations>(citizen, request, reply);
        updateMarker(world, citizen, request.legionID);
    });
    calls.on<SwapCohorts>();

    calls.on<MoveLegionParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        moveOnEmpireMap(calls, world, citizen, request, reply);
    });
    calls.on<CancelMoveLegionParams>([&calls](Citizen& citizen, const auto& request, auto& reply) {
        Legion* legion = findLegion(citizen, request.legionID);
        const bool isHostileAtTarget = legion && legion->hostile;
        // The legion turns back to the place that it left. The deed needs to know whether it was an enemy there.
        if (legion) legion->hostile = wasHostile(citizen, *legion);
        calls.perform<CancelMoveLegion>(citizen, request, reply);
        if (!legion) return;
        if (!reply.Success) legion->hostile = isHostileAtTarget;
        reply.legion = *legion;  // also after a refusal
    });
    calls.on<SetEntityUnitTargetParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        moveInCity(calls, world, citizen, request, reply);
    });

    calls.on<GetUserLegionsParams>([&world](Citizen& citizen, const auto&, auto& reply) {
        // Barracks may have been upgraded meanwhile: raiseMissingLegions() also adds cohorts to their legions.
        for (const int64_t home : foundedCities(citizen))
            if (City* city = world.city(home)) raiseMissingLegions(citizen, city->shard);
        reply.legions = citizen.legions;
    });

    // Raises the legions of new barracks, then returns the newest legion that lives in the city.
    calls.on<GetHomeShardLegionParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        City* city = world.city(request.thisShardID);
        if (!city) return setError(reply, ERROR_CODE_GENERIC_INVALID_SHARD);
        raiseMissingLegions(citizen, city->shard);
        const auto* newest = findIn(citizen.legions | std::views::reverse, request.thisShardID, &Legion::homeShard);
        if (newest) reply.legion = *newest;
    });

    calls.on<LegionNamesParams>([&world](Citizen&, const auto& request, auto& reply) {
        reply.legionIDs.emplace();
        reply.usernames.emplace();
        for (const Legion& legion : world.placesAndLegions().legions) {
            const bool isInPlace = request.shardID > 0 && legion.currentShard == request.shardID;
            const bool isWanted = isInPlace || legion.legionID == request.legionID;
            const Citizen* owner = isWanted ? world.citizens.read(legion.UserID) : nullptr;
            if (!owner) continue;
            reply.legionIDs->push_back(legion.legionID);
            reply.usernames->push_back(owner->userName);
        }
    });
}
