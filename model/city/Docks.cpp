/*
 * Keeps the export queues of a city's docks, the last trades of each dock and the times at which
 * ships may come and go. A queue is a fixed row of slots in the shard's variables, filled from the
 * front, with `nothing` marking a free slot. addDockExport() puts goods into the first free slot,
 * and manageDockExports() moves the queue up when the dock's export time has come. The slot at the
 * front holds goods whose ship has already left, so it is the next one to be cleared.
 */
#include "model/city/Docks.h"

#include "base/Find.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Wharves.h"
#include "model/layer/Directions.h"
#include "model/rules/Buildings.h"
#include "model/rules/TradeRules.h"

#include <algorithm>

// Each wharf keeps the game time at which a ship last brought its goods, in a field that is unused otherwise.

namespace {

constexpr int kSlotsPerDock = ShardVariables::VAR_Dock_ExportSlot_Count;
constexpr int64_t kTimeToFetch = 24h / 1ms;  // players may fetch an import before others do

/// The slots of each dock are stored together.
std::optional<DockExportSlot> slotOf(const Shard& shard, int dockTarget, int index)
{
    // An index beyond the last slot gives an empty result, by which completeDockExport()
    // recognizes the end of the queue. With ten slots per dock, index 4 of dock 3 is found at (3 -
    // 1) * 10 + 4 = 24.
    if (!isDockTarget(dockTarget) || index < 0 || index >= kSlotsPerDock) return {};
    return shard.variables().VAR_Dock_ExportSlots((dockTarget - 1) * kSlotsPerDock + index);
}

WaitingGoods readSlot(const DockExportSlot& slot) { return {slot.Commodity(), slot.NumCargos(), slot.Player()}; }

// The user name isn't stored; getUIDockExportSlots() looks it up through the player.
void writeSlot(DockExportSlot slot, const WaitingGoods& goods)
{
    slot.set_Commodity(goods.commodity);
    slot.set_NumCargos(int16_t(goods.numCargos));
    slot.set_Player(goods.playerID);
}

// The first free slot is also the end of the queue, since completeDockExport() leaves no gaps. The
// search covers all slots, even those that the dock's rank doesn't grant yet, so callers must
// compare the result with the rank themselves.
int findFreeDockSlot(const Shard& shard, int dockTarget)
{
    for (int index = 0; index < kSlotsPerDock; ++index)
        if (const auto slot = slotOf(shard, dockTarget, index); slot && slot->Commodity() == Commodities::nothing)
            return index;
    return -1;
}

int rankOf(const Shard& shard, const Building& dock)
{
    return dock.Type() == buildingTypes::Docks ? std::max(0, dock.getEffectiveBuildingUpgradeRank(shard.gameTick()))
                                               : 0;
}

}

int getDockTarget(const Building& dock)
{
    // Buildings exactly on a middle line count as eastern or southern. A building that is both
    // gets 1 + 1 + 2 = 4.
    const bool isEastern = dock.X() >= kMiddleOfMap.x;
    const bool isSouthern = dock.Y() >= kMiddleOfMap.y;
    return 1 + (isEastern ? 1 : 0) + (isSouthern ? 2 : 0);
}

std::optional<const Building> getDockOfTarget(const Shard& shard, int dockTarget)
{
    for (const Building& dock : findByBuildingTypeList(shard, buildingTypes::Docks))
        if (getDockTarget(dock) == dockTarget) return dock;
    return {};
}

int getDockRank(const Shard& shard, int dockTarget)
{
    const auto dock = getDockOfTarget(shard, dockTarget);
    return dock ? rankOf(shard, *dock) : 0;
}

void storeLastDockTrade(Shard& shard, TradeDirection direction, Commodities commodity, int amount, int dockTarget)
{
    ShardVariables variables = shard.variables();
    if (!isDockTarget(dockTarget)) return;
    if (direction == TradeDirection::Import) {
        variables.set_VAR4_DockImportAmount(dockTarget - 1, amount);
        variables.set_VAR1_DockImportCommodity(dockTarget - 1, commodity);
        // Marks the wharves for this commodity in the whole city, not just those in the dock's
        // quarter. hasFreshImport() relies on these times.
        for (Building wharf : getWharfBuildings(shard, commodity)) wharf.set_B5_Wharf_LastImport(shard.gameTick());
    } else {
        variables.set_VAR4_DockExportAmount(dockTarget - 1, amount);
        variables.set_VAR1_DockExportCommodity(dockTarget - 1, commodity);
    }
}

DockTrades getDocksInfo(const Shard& shard, const Building& dock)
{
    if (dock.Type() != buildingTypes::Docks) return {};
    const ShardVariables variables = shard.variables();
    const int index = getDockTarget(dock) - 1;
    return {variables.VAR1_DockImportCommodity(index), variables.VAR4_DockImportAmount(index),
            variables.VAR1_DockExportCommodity(index), variables.VAR4_DockExportAmount(index)};
}

int64_t getDockImportNextTime(const Shard& shard, int dockTarget)
{
    // Dock targets start at 1 and the stored times at 0. The target isn't checked here, so callers
    // must pass one from 1 to 4.
    return shard.variables().VAR5_DockImportNextTime(dockTarget - 1);
}
void setDockImportNextTime(Shard& shard, int dockTarget, int64_t time)
{
    shard.variables().set_VAR5_DockImportNextTime(dockTarget - 1, time);
}
bool hasFreshImport(const Shard& shard, Commodities commodity)
{
    return std::ranges::any_of(getWharfBuildings(shard, commodity), [&](const Building& wharf) {
        const int64_t lastImport = wharf.B5_Wharf_LastImport();
        // 0 means that no import has been recorded. After exactly 24 hours, an import is no longer
        // fresh.
        return lastImport > 0 && shard.gameTick() - lastImport < kTimeToFetch;
    });
}
// The function given receives the end of the time to fetch, but the wharf stores its start, hence
// the conversion both ways. If it returns a time one hour later, the stored import time also moves
// by one hour.
void postponeImports(Shard& shard, const std::function<int64_t(int64_t)>& postpone)
{
    for (Building wharf : findAllWharfBuildings(shard, EmptyWharves::Skip))
        if (const int64_t lastImport = wharf.B5_Wharf_LastImport(); lastImport > 0)
            wharf.set_B5_Wharf_LastImport(postpone(lastImport + kTimeToFetch) - kTimeToFetch);
}
int64_t getDockExportNextTime(const Shard& shard, int dockTarget)
{
    return shard.variables().VAR5_Dock_ExportNextTime(dockTarget - 1);
}
void setDockExportNextTime(Shard& shard, int dockTarget, int64_t time)
{
    shard.variables().set_VAR5_Dock_ExportNextTime(dockTarget - 1, time);
}

std::vector<WaitingGoods> getUIDockExportSlots(const Shard& shard, const Building& dock)
{
    std::vector<WaitingGoods> queue;
    const int rank = rankOf(shard, dock);
    if (rank < 1) return queue;
    // The rank must not grant more places than there are slots, because the result of slotOf() is
    // used unchecked.
    for (int index = 0; index < getNumDockSlotsFromDockRank(rank); ++index) {
        WaitingGoods& goods = queue.emplace_back(readSlot(*slotOf(shard, getDockTarget(dock), index)));
        if (goods.commodity == Commodities::nothing) continue;
        if (const auto sender = shard.getPlayerSlot(goods.playerID)) goods.userName = sender->SR80_Username();
    }
    return queue;
}

// Doesn't touch the export time, and manageDockExports() skips a dock while that is 0. The place
// returned tells the caller whether the goods are first in the queue, which is the case at 0.
int addDockExport(Shard& shard, int dockTarget, const WaitingGoods& goods)
{
    const int index = findFreeDockSlot(shard, dockTarget);
    if (index >= 0) writeSlot(*slotOf(shard, dockTarget, index), goods);
    return index;
}

WaitingGoods completeDockExport(Shard& shard, int dockTarget)
{
    if (!isDockTarget(dockTarget)) return {};
    // Going upwards, each slot is read before it is overwritten. The last one has no successor and
    // is emptied.
    for (int index = 0; index < kSlotsPerDock; ++index) {
        const auto nextSlot = slotOf(shard, dockTarget, index + 1);
        writeSlot(*slotOf(shard, dockTarget, index), nextSlot ? readSlot(*nextSlot) : WaitingGoods{});
    }
    return readSlot(*slotOf(shard, dockTarget, 0));
}

void showShip(Shard& shard, int dockTarget, Commodities commodity, int64_t time)
{
    if (!isDockTarget(dockTarget)) return;
    shard.variables().set_VAR1_DockShipmentOut(dockTarget - 1, commodity);
    shard.variables().set_VAR5_Dock_ExportLastTime(dockTarget - 1, time);
}

std::vector<DockDeparture> manageDockExports(Shard& shard)
{
    std::vector<DockDeparture> departures;
    for (int dockTarget = 1; dockTarget <= kNumDocks; ++dockTarget) {
        const int64_t time = getDockExportNextTime(shard, dockTarget);
        if (time == 0 || time > shard.gameTick()) continue;
        // This drops the goods whose ship left last time. Those returned depart now but stay in
        // the front slot until the next round.
        const WaitingGoods next = completeDockExport(shard, dockTarget);
        if (next.commodity == Commodities::nothing) {
            setDockExportNextTime(shard, dockTarget, 0);
            continue;
        }
        departures.push_back({dockTarget, next});
        showShip(shard, dockTarget, next.commodity, shard.gameTick());
        const int64_t minutes = getDockFrequencyFromDockRankInMinutes(getDockRank(shard, dockTarget));
        // Counted from now, not from the time that was due, so a late call yields one departure
        // per dock and doesn't catch up on others. 30 minutes become 1,800,000 milliseconds of
        // game time.
        setDockExportNextTime(shard, dockTarget, shard.gameTick() + minutes * 1min / 1ms);
    }
    return departures;
}

Bytes getDockExportSlotsData(const Shard& shard, int dockTarget)
{
    Bytes data;
    for (int index = 0; index < kSlotsPerDock; ++index) {
        const auto slot = slotOf(shard, dockTarget, index);
        if (!slot) return {};
        append(data, slot->getAsByteArray());
    }
    return data;
}

void setDockExportSlotsData(Shard& shard, int dockTarget, std::span<const uint8_t> data, int64_t nextDockTime)
{
    constexpr size_t kSize = DockExportSlot::kRecordSize;
    // The exact length ensures that every slot gets a full record. The empty result of
    // getDockExportSlotsData() for an invalid dock target is ignored here, too.
    if (!isDockTarget(dockTarget) || data.size() != kSize * kSlotsPerDock) return;
    for (int index = 0; index < kSlotsPerDock; ++index)
        slotOf(shard, dockTarget, index)->setFromByteArray(data.subspan(size_t(index) * kSize, kSize));
    setDockExportNextTime(shard, dockTarget, nextDockTime);
}

// Unused part of the agreed interface:

std::vector<int> getDockConnectedWharfs(const Shard& shard, const Building& dock)
{
    std::vector<int> ids;
    if (dock.Type() != buildingTypes::Docks) return ids;
    ids.push_back(dock.buildingID);
    // A dock serves all wharves in its quarter.
    for (const Building& wharf : findAllWharfBuildings(shard, EmptyWharves::Include))
        if (getDockTarget(wharf) == getDockTarget(dock)) ids.push_back(wharf.buildingID);
    return ids;
}

std::string canDoDockExport(const Shard& shard, int buildingID, Commodities commodity, int amount)
{
    if (getWharfStock(shard, commodity) <= 0) return "None of this commodity in wharfs";
    const auto dock = shard.findBuilding(buildingID);
    const int rank = dock ? rankOf(shard, *dock) : 0;
    if (rank < 1) return "Building is not a dock";
    if (amount > getDockNumSendCargosFromDockRank(rank) * getCargoSizes(commodity))
        return "Tried to send more than possible at a time";
    const int index = findFreeDockSlot(shard, getDockTarget(*dock));
    // If the rank grants four places and all are taken, the search returns 4 from the slots beyond
    // them, which must count as full. The dock exists here, since a missing one has rank 0 and was
    // turned away above.
    return index >= 0 && index < getNumDockSlotsFromDockRank(rank) ? "" : "No free export slot at this dock";
}
