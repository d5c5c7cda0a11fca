#include "model/actions/LegionOrders.h"

#include "model/actions/SetEntityUnitTarget.h"
#include "model/layer/BlockingCircles.h"
#include "model/layer/Combat.h"
#include "model/rules/Cards.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Legions.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>
#include <utility>

using enum ErrorCodes;
using namespace ShardIdentifier;

namespace {

bool isHome(const Player& player, int64_t shardID)
{
    return std::ranges::find(player.cityData, shardID, &PlayerCityData::thisShardID) != player.cityData.end();
}

int secondsOfMarch(const Player& player, int64_t from, int64_t to)
{
    int seconds = getLegionMoveSpeedInSeconds(from, to, player.currentEpoch);
    if (const CardDefinitionData* card = findCardInPlay(player.accountCards, CardEffectType::Army_Speed_Boost))
        seconds /= std::max(1, card->iEffectValue);
    return isHome(player, from) && isHome(player, to) ? seconds : seconds + GameSettings::LEGION_MOVE_BASE_TIME;
}

}

ErrorCodes LeaveCity::check(const Shard& shard, const Player& player, const Params& request)
{
    const auto marker = shard.getEPtr(request.thisEntityID);
    const Legion* legion = marker && marker->exists() ? findLegion(player, marker->E4_LegionOrArmyID()) : nullptr;
    if (!legion || legion->currentShard != shard.ShardID) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_YOUR_LEGION;
    if (!canLegionMove(shard, *marker, -1)) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__ENEMY_BLOCKING_MOVE;
    const bool isAtHome = legion->homeShard == shard.ShardID;
    const auto forum = isAtHome ? shard.getBuildingPtr(shard.findForum(marker->E2_Player())) : std::nullopt;
    if (forum && forum->exists() && !canLegionExitCity(shard, *forum))
        return ERROR_CODE_SET_ENTITY_UNIT_TARGET__ENEMY_BLOCKING_MOVE;
    const bool isBeaten = getTroopTotal(*legion) == 0 || !IsFortHealthPercentAbove0AndThusLegionIsAlive(*legion);
    return isAtHome && isBeaten ? ERROR_CODE_SET_ENTITY_UNIT_TARGET__DESTROYED_CANT_LEAVE_CITY : kAccepted;
}

ErrorCodes LeaveCity::grant(const Shard& shard, Player& player, const Moment& moment, const Params& request,
                            ReturnData& reply)
{
    Legion& legion = *findLegion(player, shard.getEPtr(request.thisEntityID)->E4_LegionOrArmyID());
    legion.startShard = legion.destShard = legion.currentShard;
    legion.startTime = legion.arrivalTime = moment.now;
    legion.currentShard = legion.activeShard = -1;
    legion.currentShardEntityID = -1;
    legion.cancelled = false;
    reply.entityID = request.thisEntityID;
    reply.leavingShard = true;
    reply.legion = legion;
    return kAccepted;
}

void LeaveCity::apply(Shard& shard, const ReturnData& granted) { SetEntityUnitTarget::apply(shard, granted); }

ErrorCodes MoveLegion::check(const Player& player, const Places& places, const Moment& moment, const Params& request)
{
    const Legion* legion = findLegion(player, request.legionID);
    if (!legion) return ERROR_CODE_MOVE_LEGION__UNKNOWN_LEGION;
    const int64_t target = request.targetShardID;
    const bool isEnterable = isPlayerShard(target) || isResourceShard(target) || isBarbarianStrongholdShard(target) ||
                             isSacredSpaceShard(target);
    if (moment.map.getShardIDFromXY(int32_t(target)) != target || (goesIn(*legion, request) && !isEnterable))
        return ERROR_CODE_MOVE_LEGION__LEGION_NOT_ALLOWED_IN_THIS_SHARD_TYPE;
    if (legion->currentShard > 0) return ERROR_CODE_MOVE_LEGION__LEGION_NOT_ON_EMPIREMAP;
    if (legion->arrivalTime > moment.now) return ERROR_CODE_MOVE_LEGION__LEGION_STILL_MOVING;
    const bool isStranger = isPlayerShard(target) && !places.livesIn(player.userID, target);
    return goesIn(*legion, request) && isStranger && !request.asFriend
               ? ERROR_CODE_MOVE_LEGION__LEGION_CANT_ENTER_AS_HOSTILE
               : kAccepted;
}

Figures MoveLegion::figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request)
{
    if (refusal != ERROR_CODE_MOVE_LEGION__LEGION_STILL_MOVING) return {};
    return {Figure::until(findLegion(player, request.legionID)->arrivalTime, moment.now)};
}

ErrorCodes MoveLegion::grant(Player& player, const Moment& moment, const Params& request, ReturnData& reply)
{
    Legion& legion = *findLegion(player, request.legionID);
    if (!goesIn(legion, request)) {
        legion.startShard = legion.destShard;
        legion.destShard = request.targetShardID;
        legion.startTime = moment.now;
        legion.arrivalTime = moment.now.plusSeconds(secondsOfMarch(player, legion.startShard, legion.destShard));
        legion.hostile = !request.asFriend;
        legion.cancelled = false;
    }
    reply.newShardID = request.targetShardID;
    reply.legion = legion;
    return kAccepted;
}

SetEntityUnitTargetParams ReturnLegionToBarracks::orderTo(const Legion& legion)
{
    const bool isInCity = legion.currentShard >= 0;
    Params request;
    request.thisShardID = isInCity ? legion.currentShard : -1;
    request.thisEntityID = isInCity ? legion.currentShardEntityID : -1;
    request.legionID = isInCity ? -1 : legion.legionID;
    request.atX = request.atY = -1;  // home
    return request;
}

ErrorCodes ReturnLegionToBarracks::check(const Player& player, const Places& places, const Moment& moment,
                                         const Params& request)
{
    const auto legion = std::ranges::find_if(player.legions, [&](const Legion& its) {
        return request.thisShardID < 0
                   ? its.legionID == request.legionID
                   : its.currentShard == request.thisShardID && its.currentShardEntityID == request.thisEntityID;
    });
    if (legion == player.legions.end()) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_YOUR_LEGION;
    if (legion->currentShard > 0) return kAccepted;  // whether a way leads out, that city's map tells
    MoveLegionParams march;
    march.legionID = legion->legionID;
    march.targetShardID = legion->homeShard;
    return MoveLegion::check(player, places, moment, march);
}

void ReturnLegionToBarracks::apply(Shard& shard, const ReturnData& granted)
{
    SetEntityUnitTarget::apply(shard, granted);
}

ErrorCodes CancelMoveLegion::check(const Player& player, const Moment& moment, const Params& request)
{
    const Legion* legion = findLegion(player, request.legionID);
    if (!legion) return ERROR_CODE_MOVE_LEGION__UNKNOWN_LEGION;
    if (legion->currentShard > 0 || legion->arrivalTime <= moment.now) return ERROR_CODE_CANCEL_MOVE_LEGION__NOT_MOVING;
    return legion->cancelled ? ERROR_CODE_MOVE_LEGION__ALREADY_CANCELLED : kAccepted;
}

ErrorCodes CancelMoveLegion::grant(Player& player, const Moment& moment, const Params& request, ReturnData& reply)
{
    Legion& legion = *findLegion(player, request.legionID);
    const int64_t walked = moment.now.ticks - legion.startTime.ticks;
    std::swap(legion.startShard, legion.destShard);
    legion.arrivalTime = {moment.now.ticks + walked, moment.now.kind};
    legion.startTime = moment.now;
    legion.cancelled = true;
    reply.legion = legion;
    return kAccepted;
}
