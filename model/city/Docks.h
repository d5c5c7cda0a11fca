#pragma once

#include "model/shard/Shard.h"

#include <string>
#include <vector>

// A city's four docks, one for each quarter: 1 north-west, 2 north-east, 3 south-west, 4 south-east ("dock target").
// Goods leave from a queue of ten places.

int getDockTarget(const Building& dock);
std::optional<Building> getDockOfTarget(const Shard& shard, int dockTarget);

void storeLastDockTrade(Shard& shard, bool import, Commodities commodity, int amount, int dockTarget);
struct DockTrades {
    Commodities lastImportCommodity = Commodities::nothing;
    int lastImportAmount = 0;
    Commodities lastExportCommodity = Commodities::nothing;
    int lastExportAmount = 0;
};
/// Nothing for another building.
DockTrades getDocksInfo(const Shard& shard, const Building& dock);

/// Before this game time the dock takes no further import.
int64_t getDockImportNextTime(const Shard& shard, int dockTarget);
void setDockImportNextTime(Shard& shard, int dockTarget, int64_t time);

struct WaitingGoods {
    Commodities commodity = Commodities::nothing;
    int numCargos = 0;
    PlayerID playerID = PlayerID::Nobody;
    std::string userName;
};
/// As many places as the dock has, empty ones included.
std::vector<WaitingGoods> getUIDockExportSlots(const Shard& shard, const Building& dock);
/// When the next ship leaves; 0 = none waits.
int64_t getDockExportNextTime(const Shard& shard, int dockTarget);
void setDockExportNextTime(Shard& shard, int dockTarget, int64_t time);

/// Puts goods at the end of the queue; -1 = it is full.
int addDockExport(Shard& shard, int dockTarget, const WaitingGoods& goods);
/// The ship has left: the others move up. What is next to leave; `nothing` = the queue is empty.
WaitingGoods completeDockExport(Shard& shard, int dockTarget);

/// A ship leaves the city: the map shows it.
void showShip(Shard& shard, int dockTarget, Commodities commodity, int64_t time);

/// A ship sails as soon as its goods are first in the queue, and keeps that place until the next one may sail. Told are
/// those that sail now: the server delivers what they carry.
struct DockDeparture {
    int dockTarget;
    WaitingGoods goods;
};
std::vector<DockDeparture> manageDockExports(Shard& shard);

/// The queue as replies carry it.
Bytes getDockExportSlotsData(const Shard& shard, int dockTarget);
/// Data of another length changes nothing.
void setDockExportSlotsData(Shard& shard, int dockTarget, std::span<const uint8_t> data, int64_t nextDockTime);

// The game doesn't use these yet.

/// The dock and the wharves that line it.
std::vector<int> getDockConnectedWharfs(const Shard& shard, const Building& dock);
/// May goods be sent from a dock? If not, the reason.
std::string canDoDockExport(const Shard& shard, int buildingID, Commodities commodity, int amount);
