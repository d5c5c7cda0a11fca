#pragma once

#include "model/shard/Shard.h"

#include <vector>

// The wharves around a city's four docks: what the city holds of each traded commodity. The image counts tenths of a
// unit.

std::vector<Building> findAllWharfBuildings(const Shard& shard, bool includeEmpty);
/// In the order in which goods fill them.
std::vector<Building> getWharfBuildings(const Shard& shard, Commodities commodity);

/// Tenths of a unit. What finds no room is lost.
void distributeWharfGoods(Shard& shard, Commodities commodity, int amount);
void takeWharfGoods(Shard& shard, Commodities commodity, int amount);

/// Whole units. `upgraded` names a wharf that counts with a rank more.
float getWharfLevel(const Shard& shard, Commodities commodity);
int getWharfCapacity(const Shard& shard, Commodities commodity, int upgraded = 0);
/// Whoever lacks some can buy it there.
bool isSoldAtWharves(const Shard& shard, Commodities commodity);
/// What its wharves can still take: none of it is promised to a ship that unloads.
double getWharfRoom(const Shard& shard, Commodities commodity);

/// Wharves stand in eight rows of twelve. The more of a row are in use, the more of it is open.
struct WharfPlace {
    int side;   // 0 … 7
    int index;  // 0 … 11, from the river on
};
WharfPlace getWharfIndexAndSide(const Building& wharf);
bool isWharfUnlocked(const Shard& shard, const Building& wharf);

/// The order in which lists and grids show commodities.
std::span<const Commodities> getCombinedDisplayOrder();
/// Those that have a wharf; in the order for leafing through when one is shown already.
std::vector<Commodities> getWharfCommodityScrollOrder(const Shard& shard, Commodities currentCommodity);

/// Goods on their way from a town to a dock.
struct ResourceShardWharfDeliveryData {
    int64_t eventTime = 0;  // game time at which they set out
    Commodities commodity = Commodities::nothing;
    int amount = 0;
    int dockTarget = 0;  // 1 … 4
    int slotID = -1;
    double journeyRatio = 0;  // 0 … 1
};
std::vector<ResourceShardWharfDeliveryData> getActiveWharfDeliveries(const Shard& shard);
/// The place that it takes; -1 = all are in use.
int registerIncomingWharfDelivery(Shard& shard, Commodities commodity, int shipmentSize, int dockTarget);
void clearWharfDeliveryData(Shard& shard, int slotID);

// The game doesn't use this yet.

/// -1 = none.
int getWharfBuildingIDFromCommodityType(const Shard& shard, Commodities commodity);
