#pragma once

#include "battle/Cell.h"
#include "battle/forts/FortCosts.h"

#include <map>

namespace battle {

/// The damaged items by their distance from a point. Repairs proceed from there outwards.
using FortRings = std::map<int, std::vector<CityDefenseItem*>>;

/// Sets `ring` in all items and returns the damaged ones, as pointers into `items`.
FortRings updateItemListWithRing(std::span<CityDefenseItem> items, Cell centre);

struct RepairChoice {
    int marked = 0;      // number of marked items; the legate counts only if nothing else is damaged
    int tileRadius = 0;  // last ring that is included
};
/// Sets `markedForRepair` in the nearest rings that together contain at most `percent` of the damaged items, and
/// `canAffordRepair` in those that contain at most `canAffordPercent`.
RepairChoice flagItemsForRepair(const FortRings& rings, int percent, int canAffordPercent);
/// Marks the items of an unpacked plan that a repair includes. -1, -1 stands for the centre of the fort.
RepairChoice markForRepair(CityDefenseSetups_Forts& plan, int percent, Cell centre);

/// Returns the remaining health in percent. `applyDefeatedFortMath` makes it negative if the legate is dead.
int calcFortHealth(const CityDefenseSetups_Forts& setup, std::span<const uint8_t> damageData,
                   bool applyDefeatedFortMath);

struct RepairBill {
    FortCost full;
    FortCost toPay;  // the full price minus what was paid for interrupted repairs
    DateTime end;    // counted from the fort's `currentTime`, the start of its last repair. Unused: see `repairEndTime`
};
/// Returns the bill for the damaged items of a list that are marked for repair. `fortSpeedCards`: empty, or the type of
/// the card in play that speeds up construction.
RepairBill calcDefenseSetupRepairTime(const CityDefenseSetups_Forts& setup, std::span<const CityDefenseItem> items,
                                      std::span<const int32_t> fortSpeedCards, std::optional<ResearchList> researches);

/// Removes the damage that the finished repair covers.
void partialRepairFort(CityDefenseSetups_Forts& setup);

// Unused part of the agreed interface:

/// Returns the bill for all damaged items of the plan.
RepairBill calcDefenseSetupRepairTime(const CityDefenseSetups_Forts& setup, std::span<const int32_t> fortSpeedCards,
                                      std::optional<ResearchList> researches);

}
