/*
 * Looks up production rates, storage sizes, the coin cap and blocking radii by level in the rule
 * tables. A producer's commodity selects a row of kCommodities, which tells where its steps begin
 * in the shared table of production steps and which column applies. Store sizes combine a base
 * amount per commodity with a multiplier per research level. The functions that take a list of
 * researches find the level and pass it on to those that take a level.
 */
#include "model/rules/Production.h"

#include "model/rules/Buildings.h"
#include "model/rules/Cards.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/RuleTables.h"
#include "model/rules/Services.h"

namespace {

RULE_ROW(CommodityRules, (Commodities, commodity),
         (int, productionOffset),        // first row of the commodity in the table of production steps
         (int, productionTable),         // 0 … 2 = resourcesA … resourcesC of the steps
         (int, localStorageColumn, -1),  // -1 = none, see hasPrimarySteps()
         (int, warehouseOffset))
const RuleTable<CommodityRules> kCommodities("commodities");

RULE_ROW(ProductionStep, (int, step), (int, primary), (int, resourcesA), (int, resourcesB), (int, resourcesC),
         (int, primaryLocalStorageUnits))
const RuleTable<ProductionStep> kProductionSteps("production-steps");

const RuleGrid<Commodities> kLocalStorage("local-storage");

RULE_ROW(WarehouseStep, (int, offset), (int, primaryUnits), (int, resourcesUnits))
const RuleTable<WarehouseStep> kWarehouseSteps("warehouse-steps");

RULE_ROW(ResearchLevel, (int, level), (int, fortRadiusTiles), (int, warehouseMultiplier), (int, coinCap))
const RuleTable<ResearchLevel> kResearchLevels("research-levels");

constexpr int kNoLimit = 100'000'000;

/// Raw materials and towns' goods have the primary steps, and no column in the table of local storage. They are more
/// than those of isPrimaryCommodity(), which are wood, stone, iron and clay.
bool hasPrimarySteps(const CommodityRules& rules) { return rules.localStorageColumn < 0; }

// Negative multipliers count halves, so that the table gets by with whole numbers: 1000 units
// become 3000 at a multiplier of 3, and 1500 at -3. Multiplying before halving loses at most half
// a unit: 5 units at -3 give 15 / 2 = 7.
int storageUnits(int units, int level)
{
    // Without the research there is no storage, whatever the table says.
    if (level < 1) return 0;
    const int multiplier = kResearchLevels[level].warehouseMultiplier;
    return multiplier > 0 ? units * multiplier : units * -multiplier / 2;  // a multiplier of -3 stands for 1.5
}

}

int getProductionRateFromUpgrade(buildingTypes type, int upgradeRank)
{
    const Commodities commodity = getCommodityTypeFromBuildingType(type);
    // This has to precede the table access: level 0 would read the row before the commodity's
    // first step, which may belong to another commodity.
    if (upgradeRank < 1 || !isGoods(commodity)) return 0;
    const CommodityRules& rules = kCommodities.rowOf(commodity);
    // Level 1 is the row at the offset itself: with an offset of 40, level 3 reads row 42.
    const ProductionStep& step = kProductionSteps[rules.productionOffset + upgradeRank - 1];
    if (hasPrimarySteps(rules)) return step.primary;
    switch (rules.productionTable) {
    case 0: return step.resourcesA;
    case 1: return step.resourcesB;
    default: return step.resourcesC;
    }
}

int getLocalStorageBasedOnUpgrade(Commodities commodity, int upgradeLevel)
{
    if (upgradeLevel < 1 || !isGoods(commodity)) return 0;
    const CommodityRules& rules = kCommodities.rowOf(commodity);
    // The grid has its own rows, which start at level 1 for all commodities, so no offset is added
    // here. Commodities with primary steps take their storage from the same row as their rate.
    if (!hasPrimarySteps(rules)) return kLocalStorage(upgradeLevel - 1, commodity);
    return kProductionSteps[rules.productionOffset + upgradeLevel - 1].primaryLocalStorageUnits;
}

int getCommodityCentralCapOffset(Commodities commodity) { return kCommodities.rowOf(commodity).warehouseOffset; }
int getResearchWarehouseStorageValues_primary(int level, int offset)
{
    return storageUnits(kWarehouseSteps[offset].primaryUnits, level);
}
int getResearchWarehouseStorageValues_Resources(int level, int offset)
{
    return storageUnits(kWarehouseSteps[offset].resourcesUnits, level);
}

// The test is isPrimaryCommodity() and not hasPrimarySteps(): commodities that share the primary
// production steps without being wood, stone, iron or clay are stored by the column for resources.
int getCentralStorageAt(Commodities commodity, int researchLevel)
{
    const int offset = getCommodityCentralCapOffset(commodity);
    return isPrimaryCommodity(commodity) ? getResearchWarehouseStorageValues_primary(researchLevel, offset)
                                         : getResearchWarehouseStorageValues_Resources(researchLevel, offset);
}

int getCentralStorageBasedOnResearch(Commodities commodity, ResearchList researches)
{
    // Services leave before the research lookup, as they have no store whose size could be
    // researched.
    if (isService(commodity)) return kNoLimit;
    const int level = getLevelIgnoringZeroEntries(researches, getCentralStorageResearchTypeFromCommodity(commodity));
    // This is the cap without cards; getCoinCap() includes them.
    return commodity == Commodities::fakeCoin ? getCoinCapBaseLevel(level) : getCentralStorageAt(commodity, level);
}

int getCoinCapBaseLevel(int researchLevel) { return kResearchLevels[researchLevel].coinCap; }

int getCoinCap(int researchLevel, AccountCardList inPlayCards)
{
    // The conversion cuts off fractions: a base of 1001 with a card value of 1.5 gives 1501.
    return int(getCoinCapBaseLevel(researchLevel) * getCoinCapCardMultiplier(inPlayCards));
}

double getCoinCapCardMultiplier(AccountCardList inPlayCards)
{
    const CardDefinitionData* card = findCardInPlay(inPlayCards, CardEffectType::Coin_Capacity_Boost);
    return card ? card->fEffectValue : 1.0;
}

int getLegionRadius(int researchLevel)
{
    constexpr int kExtraTiles = 2;
    if (researchLevel == 0) return 0;
    // The first research level already yields three tiles, and level 4 yields six if there are
    // that many levels. Levels beyond the last count as the last.
    return kExtraTiles + std::min(researchLevel, getNumResearchLevels(Researches::Legion_Blocking_Radius));
}

int getLegionRadiusFromResearches(ResearchList researches)
{
    return getLegionRadius(getResearchLevel(researches, Researches::Legion_Blocking_Radius));
}
// Unlike the legion's radius, that of level 0 comes from the table as well, with no special case.
int getFortRadius(int researchLevel) { return kResearchLevels[researchLevel].fortRadiusTiles; }
int getFortRadiusFromResearches(ResearchList researches)
{
    return getFortRadius(getResearchLevel(researches, Researches::Fort_Blocking_Radius));
}

// Unused part of the agreed interface:

int getNumFormationsByTroopType(ResearchList researches, TroopTypes troop)
{
    constexpr int kNoPracticalLimit = 1'000'000;
    const Researches research = GetResearchFromTroopType(troop);
    // A troop type without a research gets 0, like one that hasn't been researched yet.
    return research != Researches::NONE && getResearchLevel(researches, research) > 0 ? kNoPracticalLimit : 0;
}
