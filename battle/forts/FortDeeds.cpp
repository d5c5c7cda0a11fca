/*
 * Checks and carries out new plans and repairs for the forts of cities and legions. The deeds for
 * both kinds find their fort in different ways and then share the same templates for testing a
 * request and changing the record. A grant dereferences what its check has found, so it may only
 * run after the check has accepted the same request. The price of a repair comes from one
 * calculation, which the check, the grant and the prediction repeat from the unchanged fort.
 */
#include "battle/forts/FortDeeds.h"

#include "battle/forts/FortItems.h"
#include "model/actions/Warehouse.h"
#include "model/city/Threats.h"
#include "model/rules/BattleBuildings.h"
#include "model/rules/Buildings.h"
#include "model/rules/Cards.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Legions.h"
#include "model/rules/Quests.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Services.h"

#include <algorithm>

using enum ErrorCodes;

namespace battle {
namespace {

/// A plan is only accepted as three lists of equal length, not as a list of items.
template <class Params> std::optional<std::vector<CityDefenseItem>> planOf(const Params& request)
{
    if (!elementsOf(request.newItems).empty()) return {};
    if (!request.x || !request.y || !request.types) return {};
    return readFortPlan(*request.x, *request.y, *request.types);
}

template <class Params> ErrorCodes checkPlanOf(const Player& player, const Params& request, bool isLegion)
{
    const auto items = planOf(request);
    return items ? checkFortPlan(*items, player, isLegion) : ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__INVALID_COHORTS;
}

/// The plan has passed checkPlanOf().
template <class Params> void writePlan(CityDefenseSetups_Forts& fort, const Params& request)
{
    fort.setupData = writeFortPlan(*planOf(request));
    // Damage is stored by an item's position in the plan. Kept beside a new plan, it would hit
    // other items, and the unpacked list would still show the old ones.
    fort.damageData.reset();
    fort.itemList.reset();
}

// Check, grant and prediction all get their offer here, so the price that is tested is also the
// one that is charged.
template <class Params>
RepairOffer offerOf(const Player& player, const CityDefenseSetups_Forts& fort, const Params& request)
{
    return offerRepair(player, fort, request.repairPercent, {request.repairX, request.repairY});
}

template <class Params>
ErrorCodes checkRepair(const Player& player, const Store& store, const CityDefenseSetups_Forts* fort, DateTime now,
                       const Params& request)
{
    if (!fort) return ERROR_CODE_REPAIR_DEFENSE_SETUP__MISSING_SETUP;
    if (fort->repairing) return ERROR_CODE_REPAIR_DEFENSE_SETUP__ALREADY_REPAIRING;
    const Cell centre(request.repairX, request.repairY);
    const bool isValidCentre = centre == Cell::minusOne() || (onMap(centre) && centre.y <= BattleMapCutoffPoint());
    // Values out of range are refused before the offer is calculated from them, with the same
    // answer as a fort without damage.
    if (!isValidCentre || request.repairPercent < 1 || request.repairPercent > 100)
        return ERROR_CODE_REPAIR_DEFENSE_SETUP__NO_DAMAGE_TO_REPAIR;
    const RepairOffer offer = offerOf(player, *fort, request);
    if (offer.choice.marked < 1) return ERROR_CODE_REPAIR_DEFENSE_SETUP__NO_DAMAGE_TO_REPAIR;
    // After a battle, repairStartTime is the moment from which the damage can be repaired.
    if (fort->repairStartTime > now) return ERROR_CODE_REPAIR_DEFENSE_SETUP__IN_COOLDOWN;
    // Only `toPay` has to be affordable, not the full price: the fort may hold payments from
    // interrupted repairs.
    return canPay(player, store, offer.bill.toPay) ? kAccepted : ERROR_CODE_REPAIR_DEFENSE_SETUP__CANT_AFFORD;
}

/// For the refusal's text: the time until the damage can be repaired. The client doesn't know it when the server
/// refuses because the fort has been attacked again.
Figures remainingCooldown(ErrorCodes refusal, const CityDefenseSetups_Forts* fort, DateTime now)
{
    // The same refusal also stands for a fort that is locked in battle. Then repairStartTime may
    // have passed, and there is no figure to show.
    const bool isKnown = fort && fort->repairStartTime > now;
    if (!isKnown || refusal != ERROR_CODE_REPAIR_DEFENSE_SETUP__IN_COOLDOWN) return {};
    return {Figure::until(fort->repairStartTime, now)};
}

template <class Params>
void startRepair(Player& player, Store& store, CityDefenseSetups_Forts& fort, DateTime now, const Params& request)
{
    // The offer is calculated from the fort, so the bill has to be complete before the banked
    // amounts and the times below change.
    const RepairBill bill = offerOf(player, fort, request).bill;
    player.coinBase -= bill.toPay.coin;

    // What was paid for interrupted repairs is used up first.
    const auto useBanked = [](int32_t& banked, int32_t& spent, int full) {
        // `spent` records the full price, whatever part of it was banked. With 300 banked and a
        // full price of 500, spent becomes 500 and banked 0; with a full price of 200, 100 stay
        // banked for later.
        spent = full;
        banked = std::max(0, banked - full);
    };
    for (const FortCostPart& part : kFortCostParts) {
        // Coins have been taken from coinBase above; only goods come out of the store.
        if (isGoods(part.commodity)) store.take(part.commodity, bill.toPay.*part.amount);
        useBanked(fort.*part.banked, fort.*part.spent, bill.full.*part.amount);
    }
    useBanked(fort.banked_Time, fort.repair_Cost_Time, int(bill.full.seconds));
    fort.repairing = true;
    fort.repairPercent = request.repairPercent;
    fort.repairCentreX = request.repairX;
    fort.repairCentreY = request.repairY;
    // Until now this was the end of the cooldown after a battle. From here on it is the start of
    // the repair, and checkRepair() tests `repairing` before it reads the time.
    fort.repairStartTime = fort.currentTime = now;
    // The end depends on the time in `toPay`, not on the full time, and fractions are dropped:
    // 90.7 seconds become 90.
    fort.repairEndTime = now + int64_t(bill.toPay.seconds) * 1s;
}

Undo payCoins(Player& player, int coins)
{
    player.coinBase -= coins;
    // The undo adds the amount again instead of restoring the old balance, so other changes to the
    // coins made in between survive. The player is passed in, not captured.
    return [coins](Player& payer) { payer.coinBase += coins; };
}

}

int fortPointsOf(const Player& player, bool isLegion)
{
    return isLegion ? getLegionFortificationPointsFromResearch(
                          getResearchLevel(player.researches, Researches::Legion_Fortifications))
                    : getFortificationPointsFromResearch(
                          getResearchLevel(player.researches, Researches::City_Fortifications));
}

ErrorCodes checkFortPlan(std::span<const CityDefenseItem> items, const Player& player, bool isLegion)
{
    const auto legates = std::ranges::count(items, kLegateItem, &CityDefenseItem::type);
    if (legates < 1) return ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__NO_LEGATE;
    if (legates > 1) return ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__TOO_MANY_LEGATES;
    if (items.size() == 1) return ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__CANT_HAVE_ONLY_LEGATE;
    DefenseMap map{};
    for (const CityDefenseItem& item : items) {
        if (!isFortItemUsable(item.type, player.researches))
            return ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__ITEM_NOT_RESEARCHED;
        // Each accepted item marks its cells in `map`, so a later item that overlaps it is
        // refused. This also checks the legate's last row, which getFortPointCostForMasterUpdate()
        // doesn't.
        if (!validateDefenseSetupPlacement(item.type, {item.x, item.y}, map, /*add=*/true).valid)
            return ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__INVALID_COHORTS;
    }
    const int points = getFortPointCostForMasterUpdate(items, player.researches);
    // Research and overlaps have been ruled out by now; what is left for -1 is a type that exceeds
    // its maximum number.
    if (points < 0) return ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__INVALID_COHORTS;
    // Both limits are inclusive: a plan may use exactly the minimum or exactly the points that
    // research allows.
    if (points < GameSettings::FORT_PLANS_MIN_COST) return ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__NOT_BIG_ENOUGH;
    return points > fortPointsOf(player, isLegion) ? ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__TOO_MANY_FORT_POINTS
                                                   : kAccepted;
}

RepairOffer offerRepair(const Player& player, const CityDefenseSetups_Forts& fort, int percent, Cell centre)
{
    // The choice is marked in an unpacked copy, so an offer leaves the fort itself unchanged.
    CityDefenseSetups_Forts plan = unpacked(fort);
    const RepairChoice choice = markForRepair(plan, percent, centre);  // the bill is made out for these items
    std::vector<int32_t> cards;
    if (const auto* card = findCardInPlay(player.accountCards, CardEffectType::Fort_Build_Speed_Boost))
        cards.push_back(toInt(card->cardType));
    return {.choice = choice, .bill = calcDefenseSetupRepairTime(plan, *plan.itemList, cards, player.researches)};
}

bool canPay(const Player& player, const Store& store, const FortCost& price)
{
    return std::ranges::all_of(kFortCostParts, [&](const FortCostPart& part) {
        return amountHeld(store, player, part.commodity) >= price.*part.amount;
    });
}

// ---- Plans

ErrorCodes PlanFort::check(const Shard& city, const Player& player, const Params& request)
{
    const auto* fort = findFort(player, city.ShardID, request.buildingID);
    const auto building = city.findBuilding(request.buildingID);
    // A record of a fort isn't enough: its building must stand in the city and be of a type that
    // has a fort.
    if (!fort || !building || !hasFort(building->Type())) return ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__MISSING_SETUP;
    if (fort->repairing) return ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__UNDER_REPAIR;
    // writePlan() discards the damage. Without this test a new plan would repair the fort at once
    // and for free.
    if (isDamaged(*fort) || isLockedInBattle(*building) || isUnderAttack(city, player.userID))
        return ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__CANT_CHANGE_DAMAGED;
    return checkPlanOf(player, request, /*isLegion=*/false);
}

void PlanFort::grant(Player& player, const Params& request, ReturnData& reply)
{
    CityDefenseSetups_Forts& fort = *findFort(player, request.thisShardID, request.buildingID);
    writePlan(fort, request);
    reply.fortSetup = fort;
}

ErrorCodes PlanLegionFort::check(const Player& player, const Moment& moment, const Params& request)
{
    const Legion* legion = findLegion(player, request.legionID);
    // A legion without a fort plan is refused like an unknown one, because grant() dereferences
    // both.
    if (!legion || !legion->legionFortPlans) return ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__UNKNOWN_LEGION;
    const CityDefenseSetups_Forts& fort = *legion->legionFortPlans;
    if (fort.repairing) return ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__UNDER_REPAIR;
    if (isDamaged(fort) || isLockedInBattle(*legion, moment.now))
        return ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__CANT_CHANGE_DAMAGED;
    return checkPlanOf(player, request, /*isLegion=*/true);
}

void PlanLegionFort::grant(Player& player, const Params& request, ReturnData& reply)
{
    CityDefenseSetups_Forts& fort = *findLegion(player, request.legionID)->legionFortPlans;
    writePlan(fort, request);
    reply.legionSetup = fort;
    reply.legionID = request.legionID;
}

void PlanLegionFort::updateStatistics(Player& player, const Params&, const ReturnData&)
{
    count(player, Statistics::STAT_EditLegionFort);
}

// ---- Repairs

ErrorCodes RepairFort::check(const Shard& city, const Player& player, const Store& store, const Moment& moment,
                             const Params& request)
{
    const auto building = city.findBuilding(request.buildingID);
    // The battle is tested first, so its refusal takes precedence over a missing setup or a
    // running repair. An unknown building passes on to checkRepair(), which tests the fort's
    // record.
    if (building && isLockedInBattle(*building)) return ERROR_CODE_REPAIR_DEFENSE_SETUP__IN_COOLDOWN;
    return checkRepair(player, store, findFort(player, city.ShardID, request.buildingID), moment.now, request);
}

Figures RepairFort::figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request)
{
    return remainingCooldown(refusal, findFort(player, request.thisShardID, request.buildingID), moment.now);
}

void RepairFort::grant(Player& player, Store& store, const Moment& moment, const Params& request, ReturnData& reply)
{
    CityDefenseSetups_Forts& fort = *findFort(player, request.thisShardID, request.buildingID);
    startRepair(player, store, fort, moment.now, request);
    reply.fortSetup = fort;
}

Undo RepairFort::predict(Player& player, const Params& request)
{
    const auto* fort = findFort(player, request.thisShardID, request.buildingID);
    // Only the coins are predicted; the goods, the banked amounts and the repair's times are left
    // to grant(). An unknown fort costs 0.
    return payCoins(player, fort ? offerOf(player, *fort, request).bill.toPay.coin : 0);
}

int64_t RepairLegionFort::cityOfStore(const Player& player, const Params& request)
{
    const Legion* legion = findLegion(player, request.legionID);
    // The goods come from the legion's home city, wherever the legion stands. -1 means that there
    // is no such legion.
    return legion ? legion->homeShard : -1;
}

ErrorCodes RepairLegionFort::check(const Player& player, const Store& store, const Moment& moment,
                                   const Params& request)
{
    const Legion* legion = findLegion(player, request.legionID);
    if (legion && isLockedInBattle(*legion, moment.now)) return ERROR_CODE_REPAIR_DEFENSE_SETUP__IN_COOLDOWN;
    return checkRepair(player, store, fortOfLegion(player, request.legionID), moment.now, request);
}

Figures RepairLegionFort::figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request)
{
    return remainingCooldown(refusal, fortOfLegion(player, request.legionID), moment.now);
}

void RepairLegionFort::grant(Player& player, Store& store, const Moment& moment, const Params& request,
                             ReturnData& reply)
{
    CityDefenseSetups_Forts& fort = *findLegion(player, request.legionID)->legionFortPlans;
    startRepair(player, store, fort, moment.now, request);
    reply.legionSetup = fort;
    reply.legionID = request.legionID;
}

Undo RepairLegionFort::predict(Player& player, const Params& request)
{
    const auto* fort = fortOfLegion(player, request.legionID);
    return payCoins(player, fort ? offerOf(player, *fort, request).bill.toPay.coin : 0);
}

}
