#pragma once

#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/GameSettings.h"

#include <span>
#include <vector>

// The needs and the income of houses. The level of a house is its building type: 1 … 64.

/// The column of the table of needs: 1 … 8 for services, 9 … 38 for goods, 0 for commodities that no house needs.
int getHouseCommodityIndex(Commodities commodity);
/// What a house needs of a commodity or service to rise to the next level.
int getHouseNeed(buildingTypes house, Commodities commodity);

/// All needs in the order in which houses develop them, from water to cushions.
std::span<const Commodities> getCommodityOrder();

/// Thousandths of a coin per ten seconds.
int getHouseCoinIncomePer10Seconds(buildingTypes type);
/// Coins per second.
double getHouseCoinIncome(buildingTypes type);

// Incomes are ten-thousandths of a point per ten seconds, already multiplied by the factor for the city's province.

float getHousePrestigeAreaMultiplier(int64_t shardID);
int getHousePrestigeIncomePer10Second(buildingTypes type, int64_t shardID);
int getHouseSenatePointAreaMultiplier(int64_t shardID);
int getHouseSenatePointIncomePer10Second(buildingTypes type, int64_t shardID);

/// A house stores eight hours of income, but at least one whole point if it has an income.
int getPrestigeCapFromIncome(int prestigeIncome);
inline int getSenatePointCapFromIncome(int senatePointIncome) { return getPrestigeCapFromIncome(senatePointIncome); }

/// The remaining income of a house that lacks services: 80 % without one of them, 10 % without all eight.
int getMissingServicesPercent(int numMissing);
int adjustPrestigeProducedByMissingServices(int prestige, int numMissing);
double adjustPrestigeProducedByMissingServices(double prestige, int numMissing);
inline int adjustSenatePointsProducedByMissingServices(int points, int numMissing)
{
    return adjustPrestigeProducedByMissingServices(points, numMissing);
}
inline double adjustSenatePointsProducedByMissingServices(double points, int numMissing)
{
    return adjustPrestigeProducedByMissingServices(points, numMissing);
}
inline int adjustDenariiProducedByMissingServices(int denarii, int numMissing)
{
    return adjustPrestigeProducedByMissingServices(denarii, numMissing);
}
inline double adjustDenariiProducedByMissingServices(double denarii, int numMissing)
{
    return adjustPrestigeProducedByMissingServices(denarii, numMissing);
}

/// In whole points, as players see them.
struct ProductionPerHourAndCap {
    float perHour;
    float cap;
};
/// `numServicesShort` is the number of services that the house lacks; `numLevelsAbove` = 1 returns the values of its
/// next level.
ProductionPerHourAndCap GetPrestigeProductionPerHourAndCapForHouse(buildingTypes type, int numServicesShort,
                                                                   int64_t shardID, int numLevelsAbove);
ProductionPerHourAndCap GetSenatePointProductionPerHourAndCapForHouse(buildingTypes type, int numServicesShort,
                                                                      int64_t shardID, int numLevelsAbove);

constexpr float DisplayPrestigeValueF(double prestige) { return float(prestige / GameSettings::prestigeMultiplier); }
constexpr int DisplayPrestigeValue(double prestige) { return int(prestige / GameSettings::prestigeMultiplier); }
constexpr int DisplaySenatePointValue(double points) { return DisplayPrestigeValue(points); }

/// The coins that a forum can store.
int getForumTaxCapacity(buildingTypes type);
/// Converts stored tax to coins.
constexpr double getCoinFromForumTax(double forumTax) { return forumTax / GameSettings::forumTaxFixedPointMultiplier; }

// Unused part of the agreed interface:

/// The amount that an upgrade from a house level (counted from 0) requires. For a commodity that no house needs it
/// returns the tier of the house, from 1 for hovels to 6 for palaces.
int getHouseCommodityUpgradeAmount(Commodities commodity, int houseLevel);
/// The level counted from 1, for a level counted from 0.
constexpr int getNofHouseNeeds(int houseLevel) { return houseLevel + 1; }
/// The services among the needs, in the order of getCommodityOrder().
std::span<const Commodities> getCommodityNeedOrder();
/// The first house level, counted from 0, that needs a commodity. -1 = the commodity isn't in the table of needs,
/// 100,000 = it is, but no level needs it.
int getNeededCommodityHouseRank(Commodities commodity);
/// Returns whether a city has what a house needs for its upgrade. `commodities` holds amounts by commodity number.
bool canUpgradeHouse(buildingTypes type, std::span<const double> commodities, bool checkServices);
int getPrestigeCap(buildingTypes type, int64_t shardID);
int getSenatePointCap(buildingTypes type, int64_t shardID);
constexpr float DisplaySenateValueF(double points) { return DisplayPrestigeValueF(points); }
/// The level of a service, by the sum of house levels in its reach, and the prestige that it yields.
int getServiceBuildingLevelFromHouseLevels(int houseLevels);
int getServiceBuildingPrestigeIncome(int serviceLevel);
int getServiceBuildingPrestigeCap(int serviceLevel);
