/*
 * Prices an attack as a base for earlier defeats plus a sum for the cohorts, multiplied by factors
 * for rank and enemy. numCountedDefeats() tries out this price against a purse, and
 * reduceBattleCost() applies a card to a finished price.
 */
#include "model/rules/BattleCosts.h"

#include "model/rules/BattleEnums.h"
#include "model/rules/RuleTables.h"

#include <algorithm>

namespace {

RULE_ROW(TroopCost, (eTroopType, troop), (int, battleCostFactor))
const RuleTable<TroopCost> kTroops("troops");

const RuleList barbarianLoot_Prestige("barbarianLoot_Prestige");
const RuleList barbarianLoot_Coins("barbarianLoot_Coins");

}

int reduceBattleCost(int cost, AccountCardList cards)
{
    // The reduction is cut to whole coins: 10 % off 15 takes 1 and leaves 14. A price above 0
    // never falls below 1.
    const CardDefinitionData* card = findCardInPlay(cards, CardEffectType::Attack_Cost_Reduction);
    return cost > 0 && card ? std::max(1, cost - int(card->fEffectValue * float(cost))) : cost;
}

int getTroopBattleCostMultiplier(TroopTypes troopType) { return kTroops.rowOf(troopType).battleCostFactor; }

static int getBaseCost(int defeatCount)
{
    switch (defeatCount) {
    case 0: return 10;
    case 1: return 30;
    case 2: return 90;
    default: return 270;
    }
}

int GetBattleCost(int attackerRank, std::span<const TroopTypes> troopTypes, BattleCostTypes enemyType, int defeatCount)
{
    constexpr int kRanksPerStep = 10;
    constexpr int kFactorForHuts = 3;
    int cost = getBaseCost(defeatCount);
    for (const TroopTypes troop : troopTypes) {
        const int priceOfCohort = getTroopBattleCostMultiplier(troop);
        cost += priceOfCohort;
    }
    // Whole steps only: ranks below 20 have factor 1, rank 35 has 3. With one defeat and cohorts
    // of 5 and 7, rank 35 pays (30 + 12) * 3 * 3 = 378 for a hut.
    const int factor = std::max(1, attackerRank / kRanksPerStep);
    return cost * factor * (enemyType == BattleCostTypes::BarbHut ? kFactorForHuts : 1);
}

int numCountedDefeats(int attackerRank, std::span<const TroopTypes> troopTypes, BattleCostTypes enemyType,
                      int defeatCount, double purseCap)
{
    constexpr int kMaxCounted = 3;
    // Counts above 3 cost the same as 3. The search ends at 0 even if that price is still too
    // high.
    int counted = std::min(defeatCount, kMaxCounted);
    while (counted > 0 && GetBattleCost(attackerRank, troopTypes, enemyType, counted) > purseCap) --counted;
    return counted;
}

int getBarbarianPrestigeLoot(int barbLevel) { return int(barbarianLoot_Prestige[barbLevel]); }
int getBarbarianCoinsLoot(int barbLevel) { return int(barbarianLoot_Coins[barbLevel]); }
