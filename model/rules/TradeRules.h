#pragma once

#include "model/rules/BuildingTypes.h"
#include "model/rules/Cards.h"
#include "model/rules/EconomyEnums.h"

// Prices, cargoes, wharves and docks.

/// Units of one cargo.
int getCargoSizes(Commodities commodity);
/// Players trade a commodity from a rank on.
bool isCommodityAvailableForRank(Commodities commodity, int rank);

/// Coins for a unit at a capital. The less it has of a commodity, the dearer it is; buyers pay a tenth more. Newcomers'
/// worlds have fixed prices.
double getResourceTradeBaseCost(Commodities commodity);
double getTradeCapitalLevelAdjuster(Commodities commodity, int amountInNode);
double getResourceTradeFullCost(Commodities commodity, double baseCost, bool buy, int amountInNode, bool feedin);
double getResourceTradeCost(Commodities commodity, int amount, bool buy, int amountInNode, bool feedin,
                            bool shouldCeilAndFloor);
/// Percent.
constexpr int getImportExportCommissionFromResearch(int commisionResearchLevel) { return commisionResearchLevel + 1; }

/// What a wharf holds in tenths of a unit, as the image counts it; and in whole units.
int getWharfCapacity(Commodities commodity, int rank);
int getWharfCapacity(buildingTypes type, int rank);
inline int getWharfCapacityDisplay(Commodities commodity, int rank) { return getWharfCapacity(commodity, rank) / 10; }
inline int getWharfCapacityDisplay(buildingTypes type, int rank) { return getWharfCapacity(type, rank) / 10; }
int getColonyCargoLimit(int rank);
int getColonyCapacity(int rank, Commodities commodity);
/// How far a building can be brought by donations.
int getUpgradeBuildingNumLevels(buildingTypes type, int64_t shardID);

/// Imperial points for a shipment. Provinces are numbers of the empire map; `provinceLevel` that of the destination.
int calcImportExportImperialPointCost(int64_t sourceShard, int sourceProvince, int64_t destShard, int destProvince,
                                      int provinceLevel, Commodities commodity, int amount);

/// Milliseconds. A card that serves for one journey is used up: it is named.
struct ImportExportTravel {
    int64_t milliseconds = 0;
    Cards cardToExpire = Cards(-1);
};
ImportExportTravel calcImportExportTravelTime(int64_t sourceShard, int64_t destShard, int dockRank,
                                              AccountCardList inPlayCards);
int getNumImportExportBoatSpeedForDockPercent(int dockLevel);
int getNumImportExportCargosForDock(int dockLevel, AccountCardList inPlayCards);

/// The queue of a city's dock: places, cargoes in each, minutes between two ships.
int getNumDockSlotsFromDockRank(int dockLevel);
int getDockNumSendCargosFromDockRank(int dockLevel);
int getDockFrequencyFromDockRankInMinutes(int dockLevel);
int getImperialPointCostForDockExport(int numCargoes);

// The game doesn't use this yet.

/// Milliseconds between two ships of a town.
int64_t getResourceShardDockSendRateInTicks(int dockLevel);
