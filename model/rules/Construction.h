#pragma once

#include "model/rules/BuildingTypes.h"
#include "model/rules/Cards.h"
#include "model/rules/EconomyEnums.h"

#include <vector>

// Building times, prices of upgrades, and the number of sites that can be under construction at once.

/// Returns milliseconds, like the next function. Buildings take less time in late epochs. `resourceShard` = in a town.
int64_t getBuildingConstructionTime(buildingTypes type, bool resourceShard, int epoch);
/// `currentRank` is the rank before the upgrade. The rank of a house is its building type, that of a forum its level.
int64_t getBuildingUpgradeTime(buildingTypes type, int currentRank, int64_t shardID, int epoch);

struct BuildingUpgradeData {
    Commodities commodity;
    int needed;
};

struct BuildingUpgradeCosts {
    std::vector<BuildingUpgradeData> costs;  // in the order in which they are shown
    Commodities next;                        // the commodity that a later rank requires in addition
    int totalNeededResourcesAtMax;           // number of different commodities that the last ranks require
};
/// Covers producers, mines, barracks, collectors' compounds, forts and the buildings of the city centre; empty for
/// other types.
BuildingUpgradeCosts getProductionBuildingUpgradeCosts(buildingTypes type, int currentUpgradeRank, int64_t shardID,
                                                       int costReductionPercent);

/// The relocation points that placing a building and each of its upgrades earn. Late epochs double them.
int getRelocationPointsForBuilding(buildingTypes type, int epoch);
int getRelocationPointsForBuildingUpgrade(buildingTypes type, int currentBuildingRank, int epoch);

int numAllowedBuildTeams(AccountCardList cards);

// Unused part of the agreed interface:

/// Takes the number from the first card of the list, which has to be one for building teams.
int numAllowedBuildTeams(CardTypeList cards);

/// The price of a producer's upgrade in coins.
double calcProductionUpgradeCost(double cost, int upgradeLevel);
double getBuildingCoinCost(buildingTypes type, int upgradeLevel);
