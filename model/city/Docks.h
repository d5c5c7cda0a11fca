#pragma once

#include "model/shard/Shard.h"

#include <functional>
#include <string>
#include <vector>

// The four docks of a city, one for each quarter ("dock target"): 1 north-west, 2 north-east, 3 south-west, 4
// south-east. Exports leave from a queue of up to ten places.

constexpr int kNumDocks = 4;
constexpr bool isDockTarget(int dockTarget) { return dockTarget >= 1 && dockTarget <= kNumDocks; }
int getDockTarget(const Building& dock);
std::optional<const Building> getDockOfTarget(const Shard& shard, int dockTarget);
inline std::optional<Building> getDockOfTarget(Shard& shard, int dockTarget)
{
    return getDockOfTarget(std::as_const(shard), dockTarget);
}
/// Returns 0 while there is no finished dock.
int getDockRank(const Shard& shard, int dockTarget);

enum class TradeDirection { Import, Export };
void storeLastDockTrade(Shard& shard, TradeDirection direction, Commodities commodity, int amount, int dockTarget);
struct DockTrades {
    Commodities lastImportCommodity = Commodities::nothing;
    int lastImportAmount = 0;
    Commodities lastExportCommodity = Commodities::nothing;
    int lastExportAmount = 0;
};
/// Returns the defaults if the building isn't a dock.
DockTrades getDocksInfo(const Shard& shard, const Building& dock);

/// The game time from which the dock's second berth for imports is free. The building stores that of the first.
int64_t getDockImportNextTime(const Shard& shard, int dockTarget);
void setDockImportNextTime(Shard& shard, int dockTarget, int64_t time);
/// Returns whether an import of this commodity arrived within a day. Such goods are left to the players: neither
/// merchants nor simulated citizens carry them off.
bool hasFreshImport(const Shard& shard, Commodities commodity);
/// Changes the game times until which imports are left to the players.
void postponeImports(Shard& shard, const std::function<int64_t(int64_t)>& postpone);

struct WaitingGoods {
    Commodities commodity = Commodities::nothing;
    int numCargos = 0;
    PlayerID playerID = PlayerID::Nobody;
    std::string userName;
};
/// Returns all places that the dock has, including empty ones.
std::vector<WaitingGoods> getUIDockExportSlots(const Shard& shard, const Building& dock);
/// The game time at which the next ship can leave; 0 = none is waiting.
int64_t getDockExportNextTime(const Shard& shard, int dockTarget);
void setDockExportNextTime(Shard& shard, int dockTarget, int64_t time);

/// Adds goods at the end of the queue. Returns their place, or -1 if the queue is full.
int addDockExport(Shard& shard, int dockTarget, const WaitingGoods& goods);
/// Removes the goods of the ship that has left and moves the others up. Returns the goods that leave next; `nothing` =
/// the queue is empty.
WaitingGoods completeDockExport(Shard& shard, int dockTarget);

/// Makes the city map show a departing ship.
void showShip(Shard& shard, int dockTarget, Commodities commodity, int64_t time);

struct DockDeparture {
    int dockTarget;
    WaitingGoods goods;
};
/// Lets ships depart that are due. A ship departs when its goods become the first in the queue, and they keep that
/// place until the next ship can depart. Returns the departures; the server delivers their goods.
std::vector<DockDeparture> manageDockExports(Shard& shard);

/// The queue in the form in which replies carry it.
Bytes getDockExportSlotsData(const Shard& shard, int dockTarget);
/// Data of another length is ignored.
void setDockExportSlotsData(Shard& shard, int dockTarget, std::span<const uint8_t> data, int64_t nextDockTime);

// Unused part of the agreed interface:

/// Returns the IDs of a dock and of the wharves in its quarter.
std::vector<int> getDockConnectedWharfs(const Shard& shard, const Building& dock);
/// Returns the reason why goods can't be sent from a dock, or an empty string.
std::string canDoDockExport(const Shard& shard, int buildingID, Commodities commodity, int amount);
