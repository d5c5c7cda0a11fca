/*
 * Decides whether a player's orders to legions are allowed and carries them out, for leaving a
 * city, marching, entering a place, going home and turning back. A check must have accepted a
 * request before its grant runs, as the grants dereference the legion they look up without testing
 * it. Grants change the player's own legion first and then put it into the reply. On the empire
 * map the state lies in the legion's start, destination and times, while changes to a city's map
 * are passed on to SetEntityUnitTarget. The order to go home reuses the rules of MoveLegion once
 * the legion is outside.
 */
#include "model/actions/LegionOrders.h"

#include "base/Find.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/city/Threats.h"
#include "model/empire/SacredSpaces.h"
#include "model/layer/BlockingCircles.h"
#include "model/layer/Combat.h"
#include "model/rules/Belongings.h"
#include "model/rules/Cards.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Legions.h"
#include "model/rules/MapDistance.h"
#include "model/rules/Quests.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>
#include <utility>

using enum ErrorCodes;
using namespace ShardIdentifier;

namespace {

bool isInHomeProvince(const MapDefinition& map, const Legion& legion, int64_t shardID)
{
    return map.provinceOf(legion.homeShard) == map.provinceOf(shardID);
}

/// Returns whether another city has taken the place since the player decided to march there. The legion would then help
/// an enemy, or attack a friend.
bool hasChangedHands(const Places& places, const MoveLegionParams& request)
{
    // Without an expected owner in the request, or for a place that can't be claimed, there is
    // nothing to compare.
    if (!isClaimableShard(request.targetShardID) || !request.ownerShardID) return false;
    const int64_t expectedOwner = *request.ownerShardID;
    const int64_t owner = places.ownerOf(request.targetShardID);
    // Any ID below 1 means nobody, so an expected 0 and a present -1 count as unchanged, although
    // the numbers differ.
    const bool isStillUnowned = expectedOwner < 1 && owner < 1;
    return !isStillUnowned && !isSamePlace(owner, expectedOwner);
}

ErrorCodes checkMarch(const Legion& legion, const Player& player, const Places& places, const Moment& moment,
                      int64_t target, bool asFriend)
{
    if (!moment.map.hasShard(target)) return ERROR_CODE_MOVE_LEGION__ILLEGAL_LOCATION;
    if (isSamePlace(target, placeOf(legion))) return ERROR_CODE_MOVE_LEGION__INVALID_JOURNEY;
    // What holds the legion back at its present place is reported before anything about the
    // target.
    if (const ErrorCodes refusal = checkDeparture(legion, places, moment, target, asFriend); refusal != kAccepted)
        return refusal;
    // Sacred spaces take legions only as enemies, and only those whose home lies in the same
    // province.
    if (isSacredSpaceShard(target)) {
        if (asFriend) return ERROR_CODE_MOVE_LEGION__LEGION_CANT_ENTER_AS_FRIEND;
        if (!isInHomeProvince(moment.map, legion, target))
            return ERROR_CODE_MOVE_LEGION__SACRED_SPACES_LEGION_FROM_OTHER_PROVINCE;
    }
    // The condition reads as (asFriend || canBeHostile), so a friendly march needs no plan. A
    // hostile one is refused at the player's own cities and at places held by the legion's home.
    return asFriend || planMarch(places, player, legion, target).canBeHostile ? kAccepted
                                                                              : ERROR_CODE_MOVE_LEGION__CANT_BE_HOSTILE;
}

ErrorCodes checkEntering(const Legion& legion, const Player& player, const Places& places, DateTime now)
{
    const int64_t placeID = legion.destShard;
    // This has to come before the test for being alive, or a defeated legion could never get back
    // into its barracks.
    if (isSamePlace(placeID, legion.homeShard)) return kAccepted;  // even if it was defeated
    if (isSacredSpaceShard(placeID)) return checkSacredSpace(player, places, placeID, now);
    if (!hasEntrances(placeID)) return ERROR_CODE_MOVE_LEGION__LEGION_NOT_ALLOWED_IN_THIS_SHARD_TYPE;
    // Ownership is measured against the legion's home, not against all cities of the player. A
    // place captured by another city of the same player is therefore refused below.
    const bool isOwn = isSamePlace(places.ownerOf(placeID), legion.homeShard);
    // A place that its home already holds can't be entered by a legion that arrived as an enemy;
    // it has to have marched there as a friend.
    if (isOwn && isResourceShard(placeID) && legion.hostile)
        return ERROR_CODE_MOVE_LEGION__LEGION_CANT_ENTER_AS_HOSTILE;
    // Tested before the refusal for foreign places, so a defeated legion hears that it needs
    // repair wherever it stands, except at home or at a sacred space.
    if (!isAlive(legion)) return ERROR_CODE_MOVE_LEGION__LEGION_CANT_ENTER_FORT_NEEDS_REPAIRING;
    return isOwn ? kAccepted : ERROR_CODE_MOVE_LEGION__LEGION_NOT_ALLOWED_IN_THIS_SHARD_TYPE;
}

}

SetEntityUnitTargetParams LeaveCity::orderTo(int entityID)
{
    // Both coordinates hold the same special value in place of a tile, which marks the order as
    // one to leave the map.
    return {.atX = SetEntityUnitTarget::kLeaveMap, .atY = SetEntityUnitTarget::kLeaveMap, .thisEntityID = entityID};
}

ErrorCodes LeaveCity::check(const Shard& shard, const Player& player, const Params& request)
{
    const auto marker = shard.findEntity(request.thisEntityID);
    // An entity that doesn't exist and one that marks no legion of this player end in the same
    // refusal.
    const Legion* legion = marker ? findLegion(player, markedLegionID(*marker)) : nullptr;
    if (!legion || legion->currentShard != shard.ShardID) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_YOUR_LEGION;
    if (secondsLocked(*marker) > 0) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_CURRENTLY_AVAILABLE;
    // The forum, blocked paths and defeat matter only in the legion's home city. The lock above
    // applies abroad as well.
    if (legion->homeShard != shard.ShardID) return kAccepted;  // a legion abroad can always leave
    // A city without a forum for this player skips this test, and only the legion's own way out
    // counts.
    const auto forum = shard.getPlayerForum(marker->E2_Player());
    const bool areHutsAtForum = forum && !canLegionExitCity(shard, *forum);
    if (areHutsAtForum || !canLegionMove(shard, *marker, kAllZones))
        return ERROR_CODE_SET_ENTITY_UNIT_TARGET__ENEMY_BLOCKING_MOVE;
    return isAlive(*legion) ? kAccepted : ERROR_CODE_SET_ENTITY_UNIT_TARGET__DESTROYED_CANT_LEAVE_CITY;
}

void LeaveCity::grant(const Shard& shard, Player& player, const Moment& moment, const Params& request,
                      ReturnData& reply)
{
    const EPtr marker = *shard.getEPtr(request.thisEntityID);
    Legion& legion = *findLegion(player, markedLegionID(marker));
    // The tile is kept for hasStoodIn(), which later compares the place and needs a positive
    // markerX.
    legion.markerShardID = shard.ShardID;  // where it can enter again
    legion.markerX = marker.E2_X();
    legion.markerY = marker.E2_Y();
    standBefore(legion, legion.currentShard, moment.now);
    reply.entityID = request.thisEntityID;
    reply.leavingShard = true;
    // Filled in last, so that the reply shows the legion as already standing outside.
    reply.legion = legion;
}

void LeaveCity::apply(Shard& shard, const ReturnData& granted) { SetEntityUnitTarget::apply(shard, granted); }

ErrorCodes checkDeparture(const Legion& legion, const Places& places, const Moment& moment, int64_t target,
                          bool asFriend)
{
    // Barbarians stop every departure except a friendly march to the legion's own home. A hostile
    // order with the same target gets no such exception.
    const bool isRetreat = asFriend && isSamePlace(target, legion.homeShard);
    if (!isRetreat && places.areBarbariansAt(placeOf(legion), moment.now))
        return ERROR_CODE_MOVE_LEGION__INVASION_PRESENT;
    return isRome(legion.homeShard) && moment.map.levelOf(target) == kHomeland
               ? ERROR_CODE_MOVE_LEGION__CANT_MOVE_FROM_ROME_TO_HOMELAND
               : kAccepted;
}

March planMarch(const Places& places, const Player& player, const Legion& legion, int64_t targetShardID)
{
    const int64_t start = placeOf(legion);
    March march{.time = getLegionMoveSpeedInSeconds(start, targetShardID, player.currentEpoch) * 1s};
    // The card divides only the travel time, since the base time is added further down. With 600 s
    // and a value of 4, 150 s remain. The lower bound of 1 prevents a division by zero and a
    // negative time.
    if (const CardDefinitionData* card = findCardInPlay(player.accountCards, CardEffectType::Army_Speed_Boost))
        march.time /= std::max(1, card->iEffectValue);

    const auto isOwnCity = [&](int64_t shardID) { return hasCityAt(player, shardID); };
    const auto isCaptured = [&](int64_t shardID) {  // by one of the player's cities
        return !isOwnCity(shardID) && isOwnCity(places.ownerOf(shardID));
    };
    // A place captured by another of the player's cities doesn't count here, so a legion may still
    // march there as an enemy.
    const bool isCapturedByHome =
        isCaptured(targetShardID) && isSamePlace(places.ownerOf(targetShardID), legion.homeShard);
    march.canBeHostile = !isOwnCity(targetShardID) && !isCapturedByHome;
    const bool isBetweenOwnCities = isOwnCity(start) && isOwnCity(targetShardID);
    const bool isBetweenCapturedPlaces = isCaptured(start) && isCaptured(targetShardID);
    // The base time is dropped only if both ends are the player's cities or both are places
    // captured by them. A march from an own city to a captured place still pays it.
    if (!isBetweenOwnCities && !isBetweenCapturedPlaces) march.time += GameSettings::LEGION_MOVE_BASE_TIME * 1s;
    return march;
}

ErrorCodes MoveLegion::check(const Player& player, const Places& places, const Moment& moment, const Params& request)
{
    const Legion* legion = findLegion(player, request.legionID);
    if (!legion) return ERROR_CODE_MOVE_LEGION__UNKNOWN_LEGION;
    const bool isHomeless = !isOnEmpireMap(*legion);  // waits for the player's next city
    if (isInCity(*legion) || isHomeless) return ERROR_CODE_MOVE_LEGION__LEGION_NOT_ON_EMPIREMAP;
    // figures() relies on this refusal being returned only after the legion was found.
    if (isMarching(*legion, moment.now)) return ERROR_CODE_MOVE_LEGION__LEGION_STILL_MOVING;
    if (isLockedInBattle(*legion, moment.now)) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_CURRENTLY_AVAILABLE;
    if (hasChangedHands(places, request)) return ERROR_CODE_GENERIC_MISMATCHED_VALUES;
    // A negative target names a side of the place where the legion stands, not a shard, so it must
    // not reach checkMarch(), which looks the target up on the map.
    return entersPlace(request) ? checkEntering(*legion, player, places, moment.now)
                                : checkMarch(*legion, player, places, moment, request.targetShardID, request.asFriend);
}

Figures MoveLegion::figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request)
{
    // Only a legion that is still marching has a number to show, the time until it arrives. For
    // that refusal check() has found the legion, so the lookup below succeeds.
    if (refusal != ERROR_CODE_MOVE_LEGION__LEGION_STILL_MOVING) return {};
    return {Figure::until(findLegion(player, request.legionID)->arrivalTime, moment.now)};
}

void MoveLegion::grant(const Places& places, Player& player, const Moment& moment, const Params& request,
                       ReturnData& reply)
{
    Legion& legion = *findLegion(player, request.legionID);
    if (!entersPlace(request)) {
        // The plan must be made before the fields change, because it starts from the place where
        // the legion stands now.
        const auto timeOfMarch = planMarch(places, player, legion, request.targetShardID).time;
        legion.startShard = legion.destShard;
        legion.destShard = request.targetShardID;
        legion.startTime = moment.now;
        legion.arrivalTime = moment.now + timeOfMarch;
        legion.hostile = !request.asFriend;
        // Clears the mark of an earlier turn, so that the new march can be called back once again.
        legion.cancelled = false;
        legion.CounterAttackReturnHomeTime = {};  // an order to go home sets it again afterwards
    }
    // For a legion that enters, nothing was changed above, so this is the place outside of which
    // it stands.
    reply.newShardID = legion.destShard;
    reply.legion = legion;
}

void MoveLegion::updateStatistics(Player& player, const Params& request, const ReturnData& reply)
{
    const int64_t placeID = reply.newShardID;
    if (!reply.legion) return;
    const bool isHome = isSamePlace(placeID, reply.legion->homeShard);
    // Marches count only as help for another city, that is, a friendly march to a player's shard
    // other than the legion's home. The branches below count entries, and home is tested first.
    if (!entersPlace(request)) {
        if (isPlayerShard(placeID) && !isHome && !reply.legion->hostile)
            count(player, Statistics::STAT_Legion_Send_As_Ally);
    } else if (isHome) {
        count(player, Statistics::STAT_Legion_Return_Home);
    } else if (isResourceShard(placeID)) {
        count(player, Statistics::STAT_Legion_Enter_Town);
    } else if (isBarbarianStrongholdShard(placeID)) {
        count(player, Statistics::STAT_Legion_Enter_Stronghold);
    }
}

SetEntityUnitTargetParams ReturnLegionToBarracks::orderTo(const Legion& legion)
{
    const bool isInside = isInCity(legion);
    // A legion inside a city is named by shard and entity, one outside by its own ID, with -1 in
    // the fields not used. check() tells the two forms apart by the sign of thisShardID.
    return {.thisShardID = isInside ? legion.currentShard : -1,
            .atX = SetEntityUnitTarget::kGoHome,
            .atY = SetEntityUnitTarget::kGoHome,
            .thisEntityID = isInside ? legion.currentShardEntityID : -1,
            .legionID = isInside ? -1 : legion.legionID};
}

MoveLegionParams ReturnLegionToBarracks::marchOf(const Legion& legion)
{
    // On the empire map `destShard` is also the place before which a legion stands.
    const bool isAtHomeWalls = isSamePlace(legion.destShard, legion.homeShard);
    return {.legionID = legion.legionID, .targetShardID = isAtHomeWalls ? MoveLegion::kEnterHere : legion.homeShard};
}

ErrorCodes ReturnLegionToBarracks::check(const Player& player, const Places& places, const Moment& moment,
                                         const Params& request)
{
    const auto* legion = findWhere(player.legions, [&](const Legion& candidate) {
        return request.thisShardID < 0 ? candidate.legionID == request.legionID
                                       : candidate.currentShard == request.thisShardID &&
                                             candidate.currentShardEntityID == request.thisEntityID;
    });
    if (!legion) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_YOUR_LEGION;
    if (isInCity(*legion)) return kAccepted;  // the city's map determines whether it can leave
    return MoveLegion::check(player, places, moment, marchOf(*legion));
}

Figures ReturnLegionToBarracks::figures(ErrorCodes refusal, const Player& player, const Moment& moment,
                                        const Params& request)
{
    // The ID is enough, because orderTo() names a marching legion by it, and a legion inside a
    // city is accepted without figures.
    return MoveLegion::figures(refusal, player, moment, {.legionID = request.legionID});
}

void ReturnLegionToBarracks::apply(Shard& shard, const ReturnData& granted)
{
    SetEntityUnitTarget::apply(shard, granted);
}

void ReturnLegionToBarracks::updateStatistics(Player& player, const Params& request, const ReturnData& reply)
{
    SetEntityUnitTarget::updateStatistics(player, request, reply);
}

bool isComingHome(const Legion& legion)
{
    // The time alone isn't enough. MoveLegion::grant() clears it for an ordinary march, and
    // CancelMoveLegion::grant() sets it when the way back leads home.
    return legion.CounterAttackReturnHomeTime != DateTime() && !isInCity(legion) &&
           isSamePlace(legion.destShard, legion.homeShard);
}

bool hasStoodIn(const Legion& legion, int64_t shardID)
{
    return legion.markerX > 0 && isSamePlace(legion.markerShardID, shardID);
}

ErrorCodes CancelMoveLegion::check(const Player& player, const Moment& moment, const Params& request)
{
    const Legion* legion = findLegion(player, request.legionID);
    if (!legion) return ERROR_CODE_MOVE_LEGION__UNKNOWN_LEGION;
    if (!isMarching(*legion, moment.now)) return ERROR_CODE_CANCEL_MOVE_LEGION__NOT_MOVING;
    // A march can be turned only once; otherwise a legion could swing back and forth between two
    // places.
    return legion->cancelled ? ERROR_CODE_MOVE_LEGION__ALREADY_CANCELLED : kAccepted;
}

void CancelMoveLegion::grant(const Places& places, Player& player, const Moment& moment, const Params& request,
                             ReturnData& reply)
{
    Legion& legion = *findLegion(player, request.legionID);
    // Swapped first, since the lines below read destShard as the place it returns to. A march from
    // 5 to 9 becomes one from 9 to 5.
    std::swap(legion.startShard, legion.destShard);
    // Must precede the use of arrivalTime below, which has to be the arrival back at the start.
    turnAround(legion.startTime, legion.arrivalTime, moment.now);
    legion.cancelled = true;
    // A legion can't return to its own side as an enemy.
    legion.hostile = legion.hostile && planMarch(places, player, legion, legion.destShard).canBeHostile;
    // Back at its own city it enters the barracks, as outside others could attack it.
    if (isSamePlace(legion.destShard, legion.homeShard)) legion.CounterAttackReturnHomeTime = legion.arrivalTime;
    reply.legion = legion;
}
