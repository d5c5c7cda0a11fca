/*
 * Sells permissions for cities to stand in more distant provinces, and moves coins into the fund
 * for relocation. getPermissionCost() holds the rules of the order in which permissions can be
 * bought; both check() and grant() of the purchase use it, so the price shown, tested and taken is
 * the same. Each grant() relies on its check() having accepted the same request.
 */
#include "model/actions/PlanningPermissions.h"

#include "model/rules/Belongings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Relocation.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

constexpr int kNotAllowed = -1;  // in place of a price

}

int nextPermission(const PlayerCityData& suburb)
{
    return isPermitted(suburb) ? suburb.allowedProvinceLevel + 1 : kInnerEmpire;
}

int getLevelOfFirstCity(const Player& player, const Moment& moment)
{
    // Needs at least one entry in cityData. For a founded city its actual place counts, so a
    // permission that is bought but not yet used doesn't raise the level.
    const PlayerCityData& first = player.cityData[0];
    return isFounded(first) ? moment.map.levelOf(first.thisShardID) : first.allowedProvinceLevel;
}

int getPermissionCost(const Player& player, const Moment& moment, int32_t cityID)
{
    const PlayerCityData* suburb = findSuburb(player, cityID);
    if (moment.isIsland || !suburb || nextPermission(*suburb) > kRome) return kNotAllowed;
    const bool isFirst = suburb == player.cityData.data();
    // The city before this one needs a permission for the inner empire first.
    if (!isFirst && std::prev(suburb)->allowedProvinceLevel < kInnerEmpire) return kNotAllowed;
    // Until the first city has left the homeland, the player can only buy its permission to leave.
    const bool leavesHomeland = isFirst && nextPermission(*suburb) <= kInnerEmpire;
    // If the first city has its permission for the inner empire but still stands in the homeland,
    // nothing more is for sale until it moves.
    if (!leavesHomeland && getLevelOfFirstCity(player, moment) < kInnerEmpire) return kNotAllowed;
    return getRelocationPointCost(cityID, nextPermission(*suburb));
}

ErrorCodes SpendUrbanPoints::check(const Player& player, const Moment& moment, const Params& request)
{
    if (moment.isIsland) return ERROR_CODE_FEATURE_UNAVAILABLE;
    const int cost = getPermissionCost(player, moment, request.cityID);
    if (cost < 0) return ERROR_CODE__URBAN_UPGRADE__UPGRADE_NOT_AVAILABLE;
    return player.relocationPoints < cost ? ERROR_CODE__URBAN_UPGRADE__NOT_ENOUGH_URBAN_POINTS : kAccepted;
}

void SpendUrbanPoints::grant(Player& player, const Moment& moment, const Params& request, ReturnData& reply)
{
    // The price has to be taken before the level rises, or the player would pay for the permission
    // after this one. An unchecked request could yield -1 here and add a point.
    player.relocationPoints -= getPermissionCost(player, moment, request.cityID);
    PlayerCityData& suburb = *findSuburb(player, request.cityID);
    suburb.allowedProvinceLevel = nextPermission(suburb);
    reply.cityData = player.cityData;
}

ErrorCodes DonateDenariiToCityfund::check(const Player& player, const Moment& moment, const Params& request)
{
    if (moment.isIsland) return ERROR_CODE_FEATURE_UNAVAILABLE;
    const PlayerCityData* suburb = findSuburb(player, request.cityID);
    if (!suburb || !isPermitted(*suburb)) return ERROR_CODE__FUND_RELOCATION__INVALID_CITYID;
    const bool canGive = request.amount > 0 && request.amount <= player.coinBase &&
                         player.relocationFund < GameSettings::RELOCATION_FUND_CAP;
    return canGive ? kAccepted : ERROR_CODE__FUND_RELOCATION__NOT_ENOUGH_DENARII;
}

void DonateDenariiToCityfund::grant(Player& player, const Params& request, ReturnData& reply)
{
    // If the fund has room for 300 coins and 500 are offered, 300 move and 200 stay in the purse.
    // As check() refuses a full fund, the amount is above 0.
    const int given = std::min(request.amount, GameSettings::RELOCATION_FUND_CAP - player.relocationFund);
    player.coinBase -= given;
    player.relocationFund += given;
    reply.cityData = player.cityData;
}
