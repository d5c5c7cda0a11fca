#pragma once

#include "battle/Cell.h"
#include "model/records/Legions.h"

#include <array>
#include <span>

/// A fort plan says where the defender's cohorts and buildings stand, in rows 0 to 47 of the battlefield. It travels as
/// two strings of bytes: the items, and what earlier battles left of them.
namespace battle {

constexpr uint8_t kLegateItem = 8;
constexpr Cell kFortLegateDefault{34, 17};  // where a new plan has its legate
constexpr int BattleMapCutoffPoint() { return 48; }

/// Types up to 199 are troops (eTroopType), from 200 on buildings (eBuildings).
constexpr bool isFortBuilding(uint8_t type) { return type >= 200; }
/// Cells along an edge.
int getFortItemSize(uint8_t type);
/// How many damages an item has: one for each troop, one for a building.
int getFortItemParts(uint8_t type);

/// The plan's own bytes, without damage.
Bytes writeFortPlan(std::span<const CityDefenseItem> items);
/// The items that a request names by three lists. None when they don't fit together, or are more than the ground holds.
std::optional<std::vector<CityDefenseItem>> readFortPlan(std::span<const uint8_t> x, std::span<const uint8_t> y,
                                                         std::span<const uint8_t> types);
/// An old camp: what stands in a city before its owner has planned anything.
std::vector<CityDefenseItem> defaultCityPlans();
CityDefenseItem makeFortItem(uint8_t type, Cell cell);

/// Fills `itemList` from the plan's bytes. False when the damage is no such data; then all items count as whole.
bool generateItemList(CityDefenseSetups_Forts& setup);
/// The items that the damage names, in its order, after filling in theirs. None when it is cut short or names nothing.
std::optional<std::vector<size_t>> readFortDamage(std::span<const uint8_t> damageData,
                                                  std::vector<CityDefenseItem>& items);
Bytes writeFortDamage(std::span<const CityDefenseItem> items);

/// Cells on which something stands.
using DefenseMap = std::array<bool, kMapCells>;

/// False when items overlap, leave the map, or the legate stands where he may not.
bool buildDefenseSetupMap(std::span<const CityDefenseItem> items, DefenseMap& map);

struct FortPlacement {
    bool valid = false;
    bool hasBeenClamped = false;  // it lies outside its area
    Cell clamped{};               // the nearest place inside
};
/// May an item stand here? With `add` it then does.
FortPlacement validateDefenseSetupPlacement(uint8_t type, Cell cell, DefenseMap& map, bool add);

/// The legate, or the middle of the fort.
Cell getFortCentrePos(const CityDefenseSetups_Forts& setup);

/// Offsets from a point, nearest first, in the order in which places for troops are tried.
std::span<const Cell> tryPlaceCoords();

}
