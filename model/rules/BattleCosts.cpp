#include "model/rules/BattleCosts.h"

#include "model/rules/BattleEnums.h"
#include "model/rules/Epochs.h"
#include "model/rules/RuleTables.h"

#include <algorithm>

namespace {

RULE_ROW(TroopCost, (eTroopType, troop), (int, battleCostFactor))
const RuleTable<TroopCost> kTroops("troops");

constexpr int barbarianLoot_Prestige[] = {
    5,   10,  15,  22,  30,  40,  50,  60,  70,  80,   90,   100,  110,  120,  130,  140,  150,  160, 170,
    180, 190, 200, 210, 220, 230, 240, 255, 270, 285,  300,  315,  330,  345,  360,  380,  400,  420, 440,
    460, 500, 550, 600, 650, 700, 750, 800, 900, 1000, 1200, 1400, 1600, 1800, 2000, 2500, 3000,
};

constexpr int barbarianLoot_Coins[] = {
    25,    50,    75,    100,   125,   150,   180,   210,   240,   280,   320,   360,   400,   440,   480,
    520,   560,   600,   650,   700,   750,   800,   850,   900,   950,   1000,  1100,  1200,  1300,  1400,
    1500,  1600,  1700,  1800,  1900,  2000,  2100,  2200,  2300,  2400,  2500,  2600,  2700,  2800,  3000,
    3200,  3400,  3600,  3800,  4000,  4500,  5000,  5500,  6000,  7000,  8000,  9000,  10000, 11000, 12000,
    13000, 14000, 15000, 16000, 17000, 18000, 19000, 20000, 21000, 22000, 23000, 24000, 25000, 26000, 27000,
    28000, 29000, 30000, 31000, 32000, 33000, 34000, 35000, 36000, 37000, 38000, 39000, 40000, 41000, 42000,
    43000, 44000, 45000, 46000, 47000, 48000, 49000, 50000, 53000, 56000, 60000,
};

template <size_t n> int atLevel(const int (&table)[n], int level) { return table[std::clamp(level, 0, int(n) - 1)]; }

}

int reduceBattleCost(int cost, AccountCardList cards)
{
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
    const int factor = std::max(1, attackerRank / kRanksPerStep);
    return cost * factor * (enemyType == BattleCostTypes::BarbHut ? kFactorForHuts : 1);
}

int numCountedDefeats(int defeatCount, int attackerRank, std::span<const TroopTypes> troopTypes,
                      BattleCostTypes enemyType, double purseCap)
{
    constexpr int kMaxCounted = 3;
    int counted = std::min(defeatCount, kMaxCounted);
    while (counted > 0 && GetBattleCost(attackerRank, troopTypes, enemyType, counted) > purseCap) --counted;
    return counted;
}

int getBarbarianPrestigeLoot(int barbLevel) { return atLevel(barbarianLoot_Prestige, barbLevel); }
int getBattleRewardFactor(int epoch) { return epochRules(epoch).battleRewardFactor; }
int getBarbarianCoinsLoot(int barbLevel) { return atLevel(barbarianLoot_Coins, barbLevel); }
