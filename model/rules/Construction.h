#pragma once

#include "model/rules/BuildingTypes.h"
#include "model/rules/Cards.h"
#include "model/rules/EconomyEnums.h"

#include <vector>

// How long building takes, what upgrades cost, and how many sites may be at work at once.

/// Milliseconds. Late epochs build quicker; `resourceShard` = in a town.
int64_t getBuildingConstructionTime(buildingTypes type, bool resourceShard, int epoch);
/// From a rank to the next one. For a house the rank is its type, for a forum the next type and its own level.
int64_t getBuildingUpgradeTime(buildingTypes type, int currentRank, int64_t shardID, int epoch);

struct BuildingUpgradeData {
    Commodities commodity;
    int needed;
};

struct BuildingUpgradeCosts {
    std::vector<BuildingUpgradeData> costs;  // in the order in which they are shown
    Commodities next;                        // the one that a later step will ask for, too
    int totalNeededResourcesAtMax;           // how many different ones the last steps ask for
};
/// Of producers, mines, camps, forts and the buildings of the city centre; empty for others.
BuildingUpgradeCosts getProductionBuildingUpgradeCosts(buildingTypes type, int currentUpgradeRank, int64_t shardID,
                                                       int costReductionPercent);

/// Points for moving house that placing a building and each of its upgrades earn. Late epochs give twice as many.
int getRelocationPointsForBuilding(buildingTypes type, int epoch);
int getRelocationPointsForBuildingUpgrade(buildingTypes type, int currentBuildingRank, int epoch);

int numAllowedBuildTeams(AccountCardList cards);
/// By card type alone: the first card counts, whatever it does.
int numAllowedBuildTeams(CardTypeList cards);

// The game doesn't use these yet.

/// Coins for an upgrade of a producer.
double calcProductionUpgradeCost(double cost, int upgradeLevel);
double getBuildingCoinCost(buildingTypes type, int upgradeLevel);
