#pragma once

#include "battle/Cell.h"
#include "battle/forts/FortCosts.h"

#include <map>

namespace battle {

/// The damaged items by their distance from a point, from which a fort is mended outwards.
using FortRings = std::map<int, std::vector<CityDefenseItem*>>;

/// Sets the ring of every item. The answer points into `items`.
FortRings updateItemListWithRing(std::span<CityDefenseItem> items, Cell centre);

struct RepairChoice {
    int marked = 0;      // items, without the legate
    int tileRadius = 0;  // the last ring that is mended
};
/// Marks the nearest rings that stay below a share of the damaged items, and those that the owner can afford.
RepairChoice flagItemsForRepair(const FortRings& rings, int percent, int canAffordPercent);

/// 0 to 100; with `applyDefeatedFortMath` negative when the commander is dead.
int calcFortHealth(const CityDefenseSetups_Forts& setup, std::span<const uint8_t> damageData,
                   bool applyDefeatedFortMath);

struct RepairBill {
    FortCost full;
    FortCost toPay;  // what was paid before is taken off
    DateTime end;
};
/// Of all damaged items of the plan, or of those of a list that are marked. `fortSpeedCards` are cards in play.
RepairBill calcDefenseSetupRepairTime(const CityDefenseSetups_Forts& setup, std::span<const int32_t> fortSpeedCards,
                                      std::optional<ResearchList> researches);
RepairBill calcDefenseSetupRepairTime(const CityDefenseSetups_Forts& setup, std::span<const CityDefenseItem> items,
                                      std::span<const int32_t> fortSpeedCards, std::optional<ResearchList> researches);

/// A repair is done: its part of the damage is gone.
void partialRepairFort(CityDefenseSetups_Forts& setup);

}
