/*
 * Calculates what houses need for their next level and what they earn, from rule tables loaded by
 * name. Incomes pass through a fixed chain: table value for the house type, factor for the
 * province, percentage for missing services, then hourly rate and cap in whole points. The integer
 * steps cut off fractions, so the order of the chain is part of the result. Prestige and senate
 * points share the conversion and the cap and differ only in table column and province factor.
 */
#include "model/rules/Houses.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "model/rules/Buildings.h"
#include "model/rules/RuleTables.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"

using enum Commodities;

namespace {

// The row number is the number of the house type, with row 0 for no house. kTiers reads the same
// table, so one row number fits both.
const RuleGrid<Commodities> kNeeds("house-needs");
RULE_ROW(HouseTier, (buildingTypes, type), (int, tier))
const RuleTable<HouseTier> kTiers("house-needs");

// Coins are in thousandths but prestige and senate points in ten-thousandths, so the columns need
// different divisors before they can be shown or compared.
RULE_ROW(HouseIncome, (buildingTypes, type), (int, coinThousandthsPerCycle), (int, prestigeTenThousandthsPerCycle),
         (int, senateTenThousandthsPerCycle))
const RuleTable<HouseIncome> kIncomes("houses");

RULE_ROW(MissingServices, (int, missing), (int, incomePercent, 100))
const RuleTable<MissingServices> kMissingServices("missing-services");

RULE_ROW(ForumTax, (buildingTypes, type), (int, taxCapacityCoins))
const RuleTable<ForumTax> kForums("forums");

RULE_ROW(ServicePrestige, (int, serviceLevel), (int, houseLevels), (int, prestigeIncome), (int, prestigeCap))
const RuleTable<ServicePrestige> kServicePrestige("service-prestige");

// Expects an income per ten seconds that is already reduced for missing services, so these lower
// the cap as well as the rate. An income of 100 ten-thousandths gives 3.6 points per hour. Its cap
// of 100 * 8 * 360 = 288,000 is cut to 28 whole points.
ProductionPerHourAndCap perHourAndCap(int income)
{
    const int cap = getPrestigeCapFromIncome(income);
    // From ten seconds to an hour. Keep the order of operations: another one rounds differently.
    const float perHour = DisplayPrestigeValueF(income) * 60 / 10 * 60;
    return {perHour, float(DisplayPrestigeValue(cap))};
}

}

int getHouseCommodityIndex(Commodities commodity)
{
    constexpr int kFirstService = 1;
    constexpr int kFirstGoods = 9;
    // Services take their column from their layer, goods from their distance to Water. Water
    // itself gets 9, and the range check turns everything outside Water to Cushions into 0.
    if (isService(commodity)) return layerOf(commodity) + kFirstService;
    return isBetween(commodity, Water, Cushions) ? toInt(commodity) - toInt(Water) + kFirstGoods : 0;
}

int getHouseNeed(buildingTypes house, Commodities commodity)
{
    return toInt(house) < kNeeds.size() ? kNeeds(toInt(house), commodity) : 0;  // the highest house has no row
}

std::span<const Commodities> getCommodityOrder()
{
    // Built once, on the first call, so the returned span stays valid. Rows run from low to high
    // houses and addOnce() keeps the first occurrence, so a commodity stands where a house first
    // needs it; those needed at the same level follow the column order.
    static const std::vector<Commodities> kOrder = [] {
        std::vector<Commodities> order;
        for (int row = 0; row < kNeeds.size(); ++row)
            for (const Commodities commodity : kNeeds.columns())
                if (kNeeds(row, commodity) > 0) addOnce(order, commodity);
        return order;
    }();
    return kOrder;
}

int getHouseCoinIncomePer10Seconds(buildingTypes type) { return kIncomes.rowOf(type).coinThousandthsPerCycle; }
double getHouseCoinIncome(buildingTypes type)
{
    // Keep the order of operations: another one rounds differently, and panels would show a coin less for a day.
    constexpr double kSecondsPerCycle = GameSettings::fullSimCyclePeriod * 1ms / 1s;
    // The income is in thousandths per cycle, so 500 with a cycle of ten seconds gives 500 / (1000
    // * 10) = 0.05 coins per second.
    return getHouseCoinIncomePer10Seconds(type) / (GameSettings::forumTaxFixedPointMultiplier * kSecondsPerCycle);
}

float getHousePrestigeAreaMultiplier(int64_t shardID)
{
    switch (ShardIdentifier::getType(shardID)) {
    case ShardType::PLAYER_LEVEL_3_OUTER: return 1.5f;
    case ShardType::PLAYER_LEVEL_4_FURTHEST:
    case ShardType::PLAYER_LEVEL_5_ROME: return 2.0f;
    default: return 1.0f;
    }
}

int getHousePrestigeIncomePer10Second(buildingTypes type, int64_t shardID)
{
    // The product is cut to a whole number: 25 in an outer province becomes 37, not 37.5. Later
    // steps build on the cut value.
    return int(float(kIncomes.rowOf(type).prestigeTenThousandthsPerCycle) * getHousePrestigeAreaMultiplier(shardID));
}

// Doesn't follow the prestige factors: the furthest provinces yield more than Rome here, and the
// mainland yields senate points only in old worlds. With a factor of 0, both the income and its
// cap become 0.
int getHouseSenatePointAreaMultiplier(int64_t shardID)
{
    const bool isInOldWorld = ShardIdentifier::isOldWorld(ShardIdentifier::getWorldID(shardID));
    switch (ShardIdentifier::getType(shardID)) {
    case ShardType::PLAYER_LEVEL_0_FEEDIN: return 0;
    case ShardType::PLAYER_LEVEL_1_MAINLAND: return isInOldWorld ? 1 : 0;
    case ShardType::PLAYER_LEVEL_3_OUTER:
    case ShardType::PLAYER_LEVEL_5_ROME: return 2;
    case ShardType::PLAYER_LEVEL_4_FURTHEST: return 3;
    default: return 1;
    }
}

int getHouseSenatePointIncomePer10Second(buildingTypes type, int64_t shardID)
{
    return kIncomes.rowOf(type).senateTenThousandthsPerCycle * getHouseSenatePointAreaMultiplier(shardID);
}

int getPrestigeCapFromIncome(int prestigeIncome)
{
    constexpr int kStoredHours = 8;
    const int cap = prestigeIncome * kStoredHours * GameSettings::kCyclesPerHour;
    constexpr int kOnePoint = GameSettings::prestigeMultiplier;
    // The minimum lets even the weakest house collect a point that can be shown. An income of 1
    // would store only 2,880 ten-thousandths in eight hours and is raised to 10,000. Without an
    // income the cap stays 0.
    return prestigeIncome > 0 ? std::max(cap, kOnePoint) : cap;
}

int getMissingServicesPercent(int numMissing) { return kMissingServices.rowOf(numMissing).incomePercent; }

int adjustPrestigeProducedByMissingServices(int prestige, int numMissing)
{
    // Multiplies before dividing, as the percentage alone would become 0 in integer division. 37
    // at 80 % gives 29; the overload for double keeps the 29.6.
    return prestige * getMissingServicesPercent(numMissing) / 100;
}

double adjustPrestigeProducedByMissingServices(double prestige, int numMissing)
{
    return prestige * getMissingServicesPercent(numMissing) / 100;
}

ProductionPerHourAndCap GetPrestigeProductionPerHourAndCapForHouse(buildingTypes type, int numServicesShort,
                                                                   int64_t shardID, int numLevelsAbove)
{
    // The type is raised first, so that the table and the province factor apply to the house that
    // is asked for; the services are deducted last.
    const int income = getHousePrestigeIncomePer10Second(getUpgradedType(type, numLevelsAbove), shardID);
    return perHourAndCap(adjustPrestigeProducedByMissingServices(income, numServicesShort));
}

ProductionPerHourAndCap GetSenatePointProductionPerHourAndCapForHouse(buildingTypes type, int numServicesShort,
                                                                      int64_t shardID, int numLevelsAbove)
{
    const int income = getHouseSenatePointIncomePer10Second(getUpgradedType(type, numLevelsAbove), shardID);
    return perHourAndCap(adjustSenatePointsProducedByMissingServices(income, numServicesShort));
}

int getForumTaxCapacity(buildingTypes type) { return kForums.rowOf(type).taxCapacityCoins; }

// Unused part of the agreed interface:

int getHouseCommodityUpgradeAmount(Commodities commodity, int houseLevel)
{
    const int row = houseLevel + 1;  // the first row stands for no house
    // The highest level has no row because nothing follows it, so it returns 0 like levels out of
    // range.
    if (row < 1 || row >= kNeeds.size()) return 0;
    // Column 0 marks a commodity that isn't in the table, which selects the tier instead of an
    // amount.
    const bool isHouseNeed = getHouseCommodityIndex(commodity) > 0;
    return isHouseNeed ? kNeeds(row, commodity) : kTiers[row].tier;
}

std::span<const Commodities> getCommodityNeedOrder()
{
    static const std::vector<Commodities> kOrder = allWhere(getCommodityOrder(), isService);
    return kOrder;
}

int getNeededCommodityHouseRank(Commodities commodity)
{
    if (getHouseCommodityIndex(commodity) == 0) return -1;
    // Goes from low to high houses, so the first hit is the lowest level. Subtracting 1 removes
    // the row for no house: a hit in row 5 returns level 4.
    for (int row = 0; row < kNeeds.size(); ++row)
        if (kNeeds(row, commodity) > 0) return row - 1;
    return 100'000;
}

bool canUpgradeHouse(buildingTypes type, std::span<const double> commodities, bool checkServices)
{
    // The highest house must be refused here: it has no row, so all its needs would read as 0 and
    // the loop would find nothing missing.
    if (!isHouse(type) || type == buildingTypes::House_palace_8) return false;
    for (const Commodities commodity : getCommodityOrder()) {
        if (isService(commodity) && !checkServices) continue;
        const int needed = getHouseNeed(type, commodity);
        // Having exactly the needed amount is enough, and a need of 0 isn't looked up among the
        // city's amounts.
        if (needed > 0 && valueAt(commodities, commodity) < needed) return false;
    }
    return true;
}

int getPrestigeCap(buildingTypes type, int64_t shardID)
{
    return getPrestigeCapFromIncome(getHousePrestigeIncomePer10Second(type, shardID));
}
int getSenatePointCap(buildingTypes type, int64_t shardID)
{
    return getSenatePointCapFromIncome(getHouseSenatePointIncomePer10Second(type, shardID));
}

int getServiceBuildingLevelFromHouseLevels(int houseLevels)
{
    // Counts the thresholds that the sum has reached and turns the count into a row index: three
    // reached thresholds give level 2. A sum below the first threshold also gives level 0.
    return std::max(0, countReached(kServicePrestige.rows(), houseLevels, &ServicePrestige::houseLevels) - 1);
}

// The level is used directly as the position of the row, as
// getServiceBuildingLevelFromHouseLevels() returns it.
int getServiceBuildingPrestigeIncome(int serviceLevel) { return kServicePrestige[serviceLevel].prestigeIncome; }
int getServiceBuildingPrestigeCap(int serviceLevel) { return kServicePrestige[serviceLevel].prestigeCap; }
