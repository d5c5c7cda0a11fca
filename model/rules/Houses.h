#pragma once

#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/GameSettings.h"

#include <span>
#include <vector>

// What houses need to grow and what they pay. A house's level is its type: 1 … 64.

/// Column of the needs table: 1 … 8 services, 9 … 38 goods, 0 for what no house asks for.
int getHouseCommodityIndex(Commodities commodity);
/// What the upgrade from a house level (counted from 0) asks for. A commodity that no house wants answers with the
/// tier of the house.
int getHouseCommodityUpgradeAmount(Commodities commodity, int houseLevel);

/// In the order in which houses come to need them, from water to cushions; and the services alone.
std::span<const Commodities> getCommodityOrder();

/// Thousandths of a coin in ten seconds; the second in coins a second.
int getHouseCoinIncomePer10Seconds(buildingTypes type);
double getHouseCoinIncome(buildingTypes type);

/// Ten-thousandths of a point in ten seconds. Far provinces pay more.
float getHousePrestigeAreaMultiplier(int64_t shardID);
int getHousePrestigeIncomePer10Second(buildingTypes type, int64_t shardID);
int getHouseSenatePointAreaMultiplier(int64_t shardID);
int getHouseSenatePointIncomePer10Second(buildingTypes type, int64_t shardID);

/// A house holds eight hours of income, and at least a whole point if it earns any.
int getPrestigeCapFromIncome(int prestigeIncome);
inline int getSenatePointCapFromIncome(int senatePointIncome) { return getPrestigeCapFromIncome(senatePointIncome); }

/// A house without all its services earns less: 80 % if it lacks one, 10 % if it lacks all eight.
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

/// As players see it, in whole points.
struct ProductionPerHourAndCap {
    float perHour;
    float cap;
};
ProductionPerHourAndCap GetPrestigeProductionPerHourAndCapForHouse(buildingTypes type, int numServicesShort,
                                                                   int64_t shardID, int numLevelsAbove);
ProductionPerHourAndCap GetSenatePointProductionPerHourAndCapForHouse(buildingTypes type, int numServicesShort,
                                                                      int64_t shardID, int numLevelsAbove);

constexpr float DisplayPrestigeValueF(double prestige) { return float(prestige / GameSettings::prestigeMultiplier); }
constexpr int DisplayPrestigeValue(double prestige) { return int(prestige / GameSettings::prestigeMultiplier); }
constexpr int DisplaySenatePointValue(double points) { return DisplayPrestigeValue(points); }

/// Coins that a forum holds, and what its stored tax is in coins.
int getForumTaxCapacity(buildingTypes type);
constexpr double getCoinFromForumTax(double forumTax) { return forumTax / GameSettings::forumTaxFixedPointMultiplier; }

// The game doesn't use these yet.

constexpr int getNofHouseNeeds(int houseLevel) { return houseLevel + 1; }
std::span<const Commodities> getCommodityNeedOrder();
/// House level, counted from 0, that first needs a commodity; 100,000 = none does.
int getNeededCommodityHouseRank(Commodities commodity);
/// Whether a city has what a house needs to grow. `commodities` holds the amounts by commodity number.
bool canUpgradeHouse(buildingTypes type, std::span<const double> commodities, bool checkServices);
int getPrestigeCap(buildingTypes type, int64_t shardID);
int getSenatePointCap(buildingTypes type, int64_t shardID);
constexpr float DisplaySenateValueF(double points) { return DisplayPrestigeValueF(points); }
/// The level of a service by the house levels that it reaches, and the prestige that it brings.
int getServiceBuildingLevelFromHouseLevels(int houseLevels);
int getServiceBuildingPrestigeIncome(int serviceLevel);
int getServiceBuildingPrestigeCap(int serviceLevel);
