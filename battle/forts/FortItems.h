#pragma once

#include "battle/Cell.h"
#include "model/records/Armies.h"
#include "model/records/Legions.h"

#include <array>
#include <span>

/// A fort plan contains the positions of the defender's cohorts and buildings in rows 0 to 47 of the battlefield. It is
/// stored as two strings of bytes: the items, and their damage from earlier battles.
namespace battle {

constexpr uint8_t kNoPosition = 255;  // x and y of cohorts that are placed when the battle begins
inline bool isUnplaced(const ShardArmy_Cohorts& cohort) { return cohort.x == kNoPosition && cohort.y == kNoPosition; }

constexpr size_t kPlanHeaderBytes = 3;  // before the first item: a zero and the number of items

constexpr auto kLegateItem = uint8_t(eTroopType::romanLegate);
constexpr auto kWallItem = uint8_t(eBuildings::wall1);
constexpr Cell kFortLegateDefault{34, 17};  // position of the legate in a new plan

// The first and last cells on which the legate may stand
constexpr Cell kFirstLegateCell{12, 6};
constexpr Cell kLastLegateCell{51, 47};

constexpr int BattleMapCutoffPoint() { return 48; }  // the row between the fort and the attackers
constexpr int kFirstAttackerRow = BattleMapCutoffPoint() + 1;

/// Types up to 199 are troops (eTroopType), from 200 on buildings (eBuildings).
constexpr bool isFortBuilding(uint8_t type) { return type >= 200; }
/// Cells along an edge.
int getFortItemSize(uint8_t type);
/// The number of damage values of an item: one for each troop, one for a building.
int getFortItemParts(uint8_t type);

/// Returns the bytes of the plan, without damage.
Bytes writeFortPlan(std::span<const CityDefenseItem> items);
/// Returns the items that a request contains as three lists, or nothing if the lists have different lengths or too many
/// items.
std::optional<std::vector<CityDefenseItem>> readFortPlan(std::span<const uint8_t> x, std::span<const uint8_t> y,
                                                         std::span<const uint8_t> types);
/// Writes these three lists into a request.
void putFortPlan(std::span<const CityDefenseItem> items, auto& request)
{
    request.x.emplace();
    request.y.emplace();
    request.types.emplace();
    for (const CityDefenseItem& item : items) {
        request.x->push_back(item.x);
        request.y->push_back(item.y);
        request.types->push_back(item.type);
    }
}
/// The standard plan: a new fort of a city begins with those of its items that the owner has researched.
std::vector<CityDefenseItem> defaultCityPlans();
CityDefenseItem makeFortItem(uint8_t type, Cell cell);

/// Fills `itemList` from the bytes of the plan. Returns false if the damage data is invalid; all items are undamaged
/// then.
bool generateItemList(CityDefenseSetups_Forts& setup);
/// Returns the fort with its list of items.
CityDefenseSetups_Forts unpacked(CityDefenseSetups_Forts fort);
inline bool isDamaged(const CityDefenseSetups_Forts& fort) { return !elementsOf(fort.damageData).empty(); }
/// Sets the damage of the items and returns the indexes of damaged ones in the order of the data. Returns nothing if
/// the data is truncated or invalid.
std::optional<std::vector<size_t>> readFortDamage(std::span<const uint8_t> damageData,
                                                  std::vector<CityDefenseItem>& items);
Bytes writeFortDamage(std::span<const CityDefenseItem> items);
/// Writes the damage of the items into the data of the fort, and removes the list.
void packDamage(CityDefenseSetups_Forts& fort);

/// The occupied cells.
using DefenseMap = std::array<bool, kMapCells>;

/// Returns false if items overlap or leave the map, or if the legate is too close to row 0 or to the left or right
/// edge.
bool buildDefenseSetupMap(std::span<const CityDefenseItem> items, DefenseMap& map);

struct FortPlacement {
    bool valid = false;
    bool hasBeenClamped = false;  // outside of the allowed area
    Cell clamped{};               // nearest position inside of it
};
/// Checks whether an item can stand at a cell. `add` then marks its cells as occupied.
FortPlacement validateDefenseSetupPlacement(uint8_t type, Cell cell, DefenseMap& map, bool add = false);

/// Returns the cell around which a fort is repaired: the chosen one, or else the legate's, or the middle of the fort.
Cell getFortCentrePos(const CityDefenseSetups_Forts& setup, Cell chosen = Cell::minusOne());

/// Offsets from a point in the order in which positions for troops are tried, nearest first.
std::span<const Cell> placementOffsets();

}
