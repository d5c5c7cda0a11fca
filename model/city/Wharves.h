#pragma once

#include "model/shard/Shard.h"

#include <vector>

// The wharves around a city's four docks, which store the city's traded commodities. Stocks are in tenths of a unit.

/// Empty wharves have no commodity yet.
enum class EmptyWharves { Include, Skip };
std::vector<Building> findAllWharfBuildings(const Shard& shard, EmptyWharves emptyWharves);
/// In the order in which goods fill them. `nothing` has no wharves.
std::vector<Building> getWharfBuildings(const Shard& shard, Commodities commodity);

/// In tenths of a unit. Goods that don't fit are lost.
void distributeWharfGoods(Shard& shard, Commodities commodity, int amount);
void takeWharfGoods(Shard& shard, Commodities commodity, int amount);

/// The stored amount of a commodity, in units instead of tenths.
float getWharfStock(const Shard& shard, Commodities commodity);
/// The number of full cargoes in the wharves.
int countWharfCargoes(const Shard& shard, Commodities commodity);
/// In units, while the functions of this name for a single wharf return tenths. The wharf `upgradedID` counts with one
/// additional rank.
int getWharfCapacity(const Shard& shard, Commodities commodity, int upgradedID = 0);
/// Returns whether players can buy the commodity at the wharves.
bool isSoldAtWharves(const Shard& shard, Commodities commodity);
/// The free capacity of a commodity's wharves, less the goods that are on their way.
double getWharfRoom(const Shard& shard, Commodities commodity);

/// Wharves stand in eight rows of twelve. Two of each row are unlocked at first, and each pair in use unlocks the next
/// one.
struct WharfPlace {
    int side;   // the row, 0 … 7
    int index;  // 0 … 11, from the dock on
};
WharfPlace getWharfIndexAndSide(const Building& wharf);
/// Returns whether the player may pay to open the wharf, or has done so.
bool isWharfUnlocked(const Shard& shard, const Building& wharf);

/// The order in which lists and grids show commodities.
std::span<const Commodities> getCombinedDisplayOrder();
/// The commodities that have a wharf: in the order for scrolling on from `currentCommodity`, or in that of lists if it
/// is `nothing`.
std::vector<Commodities> getWharfCommodityScrollOrder(const Shard& shard, Commodities currentCommodity);

/// Goods that a ship is bringing to a dock.
struct ResourceShardWharfDeliveryData {
    int64_t eventTime = 0;  // game time of departure
    Commodities commodity = Commodities::nothing;
    int amount = 0;
    int dockTarget = 0;  // 1 … 4
    int slotID = -1;
    double journeyRatio = 0;  // 0 … 1
};
std::vector<ResourceShardWharfDeliveryData> getActiveWharfDeliveries(const Shard& shard);
/// Returns the slot of the delivery, or -1 if all are in use.
int registerIncomingWharfDelivery(Shard& shard, Commodities commodity, int shipmentSize, int dockTarget);
void clearWharfDeliveryData(Shard& shard, int slotID);

// Unused part of the agreed interface:

/// Returns -1 if there is none.
int getWharfBuildingIDFromCommodityType(const Shard& shard, Commodities commodity);
