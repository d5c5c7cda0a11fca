/*
 * Checks an attack on another player's suburb step by step, and the first failure decides the
 * error code: the siege, the legion's availability, the target, the prize and finally the
 * cooldown. conditionsFor() gathers what the rules for prizes need from the player, the map and
 * the legion. updateStatistics() adds to the player's count of such attacks.
 */
#include "battle/forts/AttackCity.h"

#include "model/city/Vault.h"
#include "model/rules/Belongings.h"
#include "model/rules/Legions.h"
#include "model/rules/Quests.h"
#include "model/rules/ShardIdentifier.h"

using enum ErrorCodes;

namespace battle {

CityAttack conditionsFor(const Player& player, const Legion& legion, const Moment& moment)
{
    CityAttack attack{.provinceLevel = moment.map.levelOf(legion.destShard),
                      .researches = player.researches,
                      .homeCityType = ShardIdentifier::getType(legion.homeShard)};
    const auto* suburb = findSuburbAt(player, legion.homeShard);
    // Without a suburb at the legion's home, the fields below keep the defaults of CityAttack.
    if (!suburb) return attack;
    attack.legionsCityCanMoveHere = isPermittedIn(attack.provinceLevel, *suburb);
    attack.numVaultedBuildings = int(getCapturedHouses(player, suburb->ID, moment.now).size());
    return attack;
}

ErrorCodes AttackCity::check(const Player& player, const Places& places, const Moment& moment, const Params& request)
{
    const Legion* legion = findLegion(player, request.legionID);
    // Has to come first, since it refuses a null legion, which is dereferenced from here on.
    if (const ErrorCodes refusal = canAttackCity(player, places, legion, request.thisShardID, moment.now);
        refusal != kAccepted)
        return refusal;
    if (isLockedInBattle(*legion, moment.now)) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_CURRENTLY_AVAILABLE;
    if (request.targetUserID == player.userID || !places.livesIn(request.targetUserID, request.thisShardID))
        return ERROR_CODE_PRE_ATTACK_CITY__INVALID_TARGET_USER;
    auto reason = ReasonWhyCityAttackTypeIsInvalid::none;
    if (!isCityAttackPrizeValid(request.prize, conditionsFor(player, *legion, moment),
                                /*skipPillageCommodityCheck=*/false, reason))
        return ERROR_CODE_PRE_ATTACK_CITY__INVALID_PRIZE;
    // The cooldown holds back Occupy alone, and is over at the very moment of its end time.
    const bool isOnCooldown =
        request.prize == CityAttackPrizeTypes::Occupy && legion->OccupyRazeAttackCooldownEndTime > moment.now;
    return isOnCooldown ? ERROR_CODE_PRE_ATTACK_CITY__LEGION_ON_COOLDOWN : kAccepted;
}

void AttackCity::updateStatistics(Player& player, const Params&, const ReturnData&)
{
    count(player, Statistics::STAT_LegionCityAttacks);
}

}
