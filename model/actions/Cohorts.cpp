#include "model/actions/Cohorts.h"

#include "model/rules/Legions.h"
#include "model/rules/ResearchRules.h"

#include <utility>

using enum ErrorCodes;

namespace {

/// Fills the cohort at the player's expense.
void fill(Player& player, Cohort_FormationSetup& cohort, TroopTypes troop, int cost)
{
    player.coinBase -= cost;
    fillCohort(cohort, troop);
}

/// Returns nothing if the battle isn't the reason for the refusal.
template <class Params>
Figures remainingBattleTime(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request)
{
    if (refusal != ERROR_CODE_APPLY_FORMATIONS__UNDER_FIRE) return {};
    return {Figure::until(findLegion(player, request.legionID)->battleLockTimeout, moment.now)};
}

}

int priceOfTroops(ResearchList researches, const Cohort_FormationSetup& cohort, TroopTypes troop)
{
    return getCohortCost(eTroopType(cohort.troopType), cohort.currentOccupancy, eTroopType(troop),
                         getAttackerResearchesFromResearchList(researches));
}

int priceOfMissing(const Player& player, const Cohort_FormationSetup& cohort)
{
    // GetTroopCost() expects the number of those left.
    return hasTroopType(cohort) ? GetTroopCost(eTroopType(cohort.troopType), cohort.currentOccupancy,
                                               getAttackerResearchesFromResearchList(player.researches))
                                : 0;
}

int priceOfMissing(const Player& player, const Legion& legion)
{
    int cost = 0;
    for (const Cohort_FormationSetup& cohort : elementsOf(legion.formations)) cost += priceOfMissing(player, cohort);
    return cost;
}

ErrorCodes SetFormation::check(const Player& player, const Moment& moment, const Params& request)
{
    const Legion* legion = findLegion(player, request.legionID);
    if (!legion) return ERROR_CODE_SET_FORMATION__NO_LEGION;
    if (isLockedInBattle(*legion, moment.now)) return ERROR_CODE_APPLY_FORMATIONS__UNDER_FIRE;
    const Cohort_FormationSetup* cohort = findCohort(legion, request.setupID);
    if (!cohort) return ERROR_CODE_SET_FORMATION__INVALID_FORMATIONSETUPID;
    if (request.troopType == TroopTypes::Captain || GetResearchFromTroopType(request.troopType) == Researches::NONE)
        return ERROR_CODE_SET_FORMATION__INVALID_TROOP_TYPE;
    if (!canMakeTroop(player.researches, request.troopType)) return ERROR_CODE_SET_FORMATION__TROOP_TYPE_NOT_RESEARCHED;
    if (cohort->troopType == request.troopType && cohort->currentOccupancy >= cohort->softCap)
        return ERROR_CODE_SET_FORMATION__NO_FILL_NEEDED;
    return player.coinBase < priceOfTroops(player.researches, *cohort, request.troopType)
               ? ERROR_CODE_SET_FORMATION__NOT_ENOUGH_COIN
               : kAccepted;
}

Figures SetFormation::figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request)
{
    if (refusal != ERROR_CODE_SET_FORMATION__NOT_ENOUGH_COIN)
        return remainingBattleTime(refusal, player, moment, request);
    const Cohort_FormationSetup& cohort = *findCohort(findLegion(player, request.legionID), request.setupID);
    return {Figure::number(priceOfTroops(player.researches, cohort, request.troopType)),
            Figure::number(player.coinBase)};
}

void SetFormation::grant(Player& player, const Params& request, ReturnData& reply)
{
    Legion& legion = *findLegion(player, request.legionID);
    Cohort_FormationSetup& cohort = *findCohort(&legion, request.setupID);
    fill(player, cohort, request.troopType, priceOfTroops(player.researches, cohort, request.troopType));
    updateHealth(legion);
    reply.legions = player.legions;
}

ErrorCodes ApplyFormations::check(const Player& player, const Moment& moment, const Params& request)
{
    const Legion* legion = findLegion(player, request.legionID);
    if (!legion || !legion->formations) return ERROR_CODE_APPLY_FORMATIONS__NO_LEGION;
    if (isLockedInBattle(*legion, moment.now)) return ERROR_CODE_APPLY_FORMATIONS__UNDER_FIRE;
    const int price = priceOfMissing(player, *legion);
    if (price < 1) return ERROR_CODE_SET_FORMATION__NO_FILL_NEEDED;
    return price > player.coinBase ? ERROR_CODE_SET_FORMATION__NOT_ENOUGH_COIN : kAccepted;
}

Figures ApplyFormations::figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request)
{
    if (refusal != ERROR_CODE_SET_FORMATION__NOT_ENOUGH_COIN)
        return remainingBattleTime(refusal, player, moment, request);
    return {Figure::number(priceOfMissing(player, *findLegion(player, request.legionID))),
            Figure::number(player.coinBase)};
}

void ApplyFormations::grant(Player& player, const Params& request, ReturnData& reply)
{
    Legion& legion = *findLegion(player, request.legionID);
    for (Cohort_FormationSetup& cohort : *legion.formations)
        if (hasTroopType(cohort)) fill(player, cohort, cohort.troopType, priceOfMissing(player, cohort));
    updateHealth(legion);
    reply.legions = player.legions;
}

ErrorCodes SwapCohorts::check(const Player& player, const Moment& moment, const Params& request)
{
    const Legion* legion = findLegion(player, request.legionID);
    if (!legion) return ERROR_CODE_SET_FORMATION__NO_LEGION;
    if (isLockedInBattle(*legion, moment.now)) return ERROR_CODE_APPLY_FORMATIONS__UNDER_FIRE;
    return findCohort(legion, request.setupID1) && findCohort(legion, request.setupID2)
               ? kAccepted
               : ERROR_CODE_SET_FORMATION__INVALID_FORMATIONSETUPID;
}

Figures SwapCohorts::figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request)
{
    return remainingBattleTime(refusal, player, moment, request);
}

Undo SwapCohorts::predict(Player& player, const Params& request)
{
    const auto swap = [request](Player& player) {
        Legion* legion = findLegion(player, request.legionID);
        auto* first = findCohort(legion, request.setupID1);
        auto* second = findCohort(legion, request.setupID2);
        if (first && second) std::swap(*first, *second);
    };
    swap(player);
    return swap;  // swapping them again undoes it
}

void SwapCohorts::grant(Player& player, const Params& request, ReturnData& reply)
{
    predict(player, request);
    reply.legion = *findLegion(player, request.legionID);
}
