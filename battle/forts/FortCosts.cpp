/*
 * Looks up the rules of fort items in a table and derives prices, building times and fort points
 * from them. A lookup by name gives the row, research scales its prices, and the damage reduces
 * them to the part to be repaired. The sum over a plan goes through the same calculation for whole
 * items. A new plan is judged here too, against the map, the owner's research and the limits per
 * type.
 */
#include "battle/forts/FortCosts.h"

#include "base/Find.h"
#include "battle/forts/FortItems.h"
#include "model/rules/BattleEnums.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/RuleTables.h"

#include <map>

namespace battle {
namespace {

// clang-format off
RULE_ROW(FortItemRules,
    (std::string, item), (Researches, research), (int, fortPoints), (int, buildSeconds),
    (int, coin), (int, wood), (int, stone), (int, clay), (int, iron), (int, mostInFort))
// clang-format on

const RuleTable<FortItemRules> kFortItems("fort-items");
const RuleList kCostFactors("fortPointCostResearchMultiplier");

/// Items without a row of their own use the legate's.
const FortItemRules& rulesOf(uint8_t type)
{
    // Buildings and troops share one byte, so the type has to be classified before it is converted
    // to either enum.
    const std::string_view name = isFortBuilding(type) ? nameOf(eBuildings(type)) : nameOf(eTroopType(type));
    const auto* found = findIn(kFortItems.rows(), name, &FortItemRules::item);
    // The fallback depends on the table's order: the legate's row has to stay the first.
    return found ? *found : kFortItems[0];
}

}

bool isFortItemUsable(uint8_t type, ResearchList researches)
{
    if (type == kLegateItem) return true;
    const FortItemRules& rules = rulesOf(type);
    return rules.mostInFort > 0 && rules.research != Researches::NONE &&
           getResearchLevel(researches, rules.research) > 0;
}

FortCost& FortCost::operator+=(const FortCost& other)
{
    for (const FortCostPart& part : kFortCostParts) this->*part.amount += other.*part.amount;
    seconds += other.seconds;
    fortPoints += other.fortPoints;
    return *this;
}

Researches getFortItemResearch(uint8_t type)
{
    return type == kLegateItem ? Researches::Troop_Captain : rulesOf(type).research;
}
int getFortPointCost(uint8_t type) { return rulesOf(type).fortPoints; }
int getFortMaxOfItemType(uint8_t type) { return rulesOf(type).mostInFort; }

FortCost getFortItemConstructionSpeed(const CityDefenseItem& item, int damagePercent, float timeDivider,
                                      std::optional<ResearchList> researches)
{
    const FortItemRules& rules = rulesOf(item.type);
    // Calculated in single precision and truncated: 9.4 times 200 coins are 1879.
    const float factor = researches ? float(kCostFactors[getResearchLevel(*researches, rules.research)]) : 1;
    const auto multiply = [&](int amount) { return int(factor * float(amount)); };
    FortCost cost{.coin = multiply(rules.coin),
                  .wood = multiply(rules.wood),
                  .stone = multiply(rules.stone),
                  .clay = multiply(rules.clay),
                  .iron = multiply(rules.iron),
                  .seconds = float(rules.buildSeconds) / timeDivider,
                  .fortPoints = rules.fortPoints};
    // A whole item with a price in coins costs at least 1 coin, even if the factor truncates it to
    // 0. The reduction for damage comes later and can still give 0: 50 percent of 1 coin is 50 /
    // 100 = 0.
    if (rules.coin > 0) cost.coin = std::max(1, cost.coin);
    if (damagePercent >= kFullDamage) return cost;
    // Integer division truncates again: 30 percent of 1879 coins is 56370 / 100 = 563. The fort
    // points aren't reduced.
    for (const FortCostPart& part : kFortCostParts) cost.*part.amount = damagePercent * (cost.*part.amount) / 100;
    cost.seconds = cost.seconds * float(damagePercent) / 100;
    return cost;
}

FortCost CalcFortTotalStats(std::span<const CityDefenseItem> items, std::optional<ResearchList> researches)
{
    FortCost total;
    for (const CityDefenseItem& item : items)
        total += getFortItemConstructionSpeed(item, kFullDamage, /*timeDivider=*/1, researches);
    return total;
}

int getFortPointCostForMasterUpdate(std::span<const CityDefenseItem> newPlan, ResearchList researches)
{
    DefenseMap map;
    if (!buildDefenseSetupMap(newPlan, map)) return -1;
    std::map<uint8_t, int> counts;
    int points = 0;
    for (const CityDefenseItem& item : newPlan) {
        if (!isFortItemUsable(item.type, researches)) return -1;
        // The present item is counted before the comparison, so with a maximum of 2 the third one
        // makes the plan invalid.
        if (++counts[item.type] > getFortMaxOfItemType(item.type)) return -1;
        points += getFortPointCost(item.type);
    }
    return points;
}

}
