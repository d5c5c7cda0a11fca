#pragma once

#include "model/rules/BuildingTypes.h"
#include "model/rules/Cards.h"
#include "model/rules/EconomyEnums.h"

// Prices, cargoes, wharves and docks.

/// The units in one cargo, at least 1.
int getCargoSizes(Commodities commodity);
/// Returns whether players of this rank can trade the commodity.
bool isCommodityAvailableForRank(Commodities commodity, int rank);

// Prices at a capital, in coins. They rise when the capital has little of the commodity (`amountInNode` units), except
// for newcomers (`feedin`). Players who buy pay 10 % more. `shouldCeilAndFloor` rounds to whole coins, in the capital's
// favour.

/// The price of one unit before these rules.
double getResourceTradeBaseCost(Commodities commodity);
/// The factor for the capital's stock.
double getTradeCapitalLevelAdjuster(Commodities commodity, int amountInNode);
/// The price of one unit.
double getResourceTradeFullCost(Commodities commodity, double baseCost, bool buy, int amountInNode, bool feedin);
/// The price of `amount` units.
double getResourceTradeCost(Commodities commodity, int amount, bool buy, int amountInNode, bool feedin,
                            bool shouldCeilAndFloor);
/// The share of every shipped cargo that stays with the player who orders the shipment, in percent.
constexpr int getImportExportCommissionFromResearch(int commisionResearchLevel) { return commisionResearchLevel + 1; }

constexpr int kTenthsPerUnit = 10;
/// The capacity of a wharf in tenths of a unit, as cities store it. The `Display` functions return whole units.
int getWharfCapacity(Commodities commodity, int rank);
int getWharfCapacity(buildingTypes type, int rank);
inline int getWharfCapacityDisplay(Commodities commodity, int rank)
{
    return getWharfCapacity(commodity, rank) / kTenthsPerUnit;
}
inline int getWharfCapacityDisplay(buildingTypes type, int rank)
{
    return getWharfCapacity(type, rank) / kTenthsPerUnit;
}
/// The goods that a town's colony can store, in cargoes and in units.
int getColonyCargoLimit(int rank);
int getColonyCapacity(int rank, Commodities commodity);
/// The highest level that donations can raise a building to.
int getUpgradeBuildingNumLevels(buildingTypes type, int64_t shardID);

/// The price of a shipment in imperial points. `sourceProvince` and `destProvince` are the numbers of provinces on
/// the empire map, `provinceLevel` is that of the destination.
int calcImportExportImperialPointCost(int64_t sourceShard, int sourceProvince, int64_t destShard, int destProvince,
                                      int provinceLevel, Commodities commodity, int amount);

// `dockRank` and `dockLevel` both mean the level of a dock.

/// The duration of a shipment.
struct ImportExportTravel {
    int64_t milliseconds = 0;
    Cards cardToExpire = Cards(-1);  // a card that serves for one journey; -1 = none. Unused: the order itself finds it
};
ImportExportTravel calcImportExportTravelTime(int64_t sourceShard, int64_t destShard, int dockRank,
                                              AccountCardList inPlayCards);
/// The duration of a journey in percent; from a dock of the lowest rank it is 100.
int getNumImportExportBoatSpeedForDockPercent(int dockLevel);
/// The cargoes that one ship carries.
int getNumImportExportCargosForDock(int dockLevel, AccountCardList inPlayCards);

/// The export queue of a city's dock: its places, the cargoes in each, and the minutes between two ships.
int getNumDockSlotsFromDockRank(int dockLevel);
int getDockNumSendCargosFromDockRank(int dockLevel);
int getDockFrequencyFromDockRankInMinutes(int dockLevel);
int getImperialPointCostForDockExport(int numCargoes);

// Unused part of the agreed interface:

/// Milliseconds between two ships of a town.
int64_t getResourceShardDockSendRateInTicks(int dockLevel);
