/*
 * Keeps a player's stored buildings, goods and captured houses in one list of items, told apart by
 * category, and moves the plans of forts along with their buildings. putIntoVault() creates the
 * item first, because the item's new ID becomes the key of the stored plan; restoreFortPlan()
 * needs the same ID to bring the plan back. Limits are checked against this list and the buildings
 * that stand in the city. The functions here change the player but not the shard.
 */
#include "model/city/Vault.h"

#include "base/Find.h"
#include "model/city/CityValues.h"
#include "model/rules/Belongings.h"
#include "model/rules/Buildings.h"

#include <algorithm>
#include <tuple>
#include <utility>

std::vector<TransientUserData> getBuildingsInVault(const Player& player, int32_t cityID)
{
    return allWhere(player.transientItems, [&](const TransientUserData& item) {
        return item.ItemCategory == toInt(ItemCategory::TYPE_BUILDING) && item.cityID == cityID;
    });
}

std::vector<TransientUserData> getBuildingsInVault(const Shard& shard, const Player& player)
{
    // A player without a slot in this city has no city ID to compare, so the result is empty.
    const auto slot = shard.getUserShardResources(player.userID);
    return slot ? getBuildingsInVault(player, slot->SR1_CityID()) : std::vector<TransientUserData>();
}

bool isCapturedHouse(const TransientUserData& item, DateTime now)
{
    // For this category `data` holds the time of deletion, and 0 or less means that the house
    // wasn't discarded. At exactly the time of deletion the house still counts.
    const bool isDiscarded = deletionTime(item) != DateTime();
    const bool hasDisappeared = isDiscarded && deletionTime(item) < now;
    return item.ItemCategory == toInt(ItemCategory::TYPE_CAPTURED_BUILDING) && !hasDisappeared;
}

std::vector<TransientUserData> getCapturedHouses(const Player& player, int32_t cityID, DateTime now)
{
    return allWhere(player.transientItems,
                    [&](const TransientUserData& item) { return item.cityID == cityID && isCapturedHouse(item, now); });
}

int countOwned(const Shard& city, const Player& player, buildingTypes type)
{
    const auto isOfKind = [type](const TransientUserData& item) {
        return isSameKind(buildingTypes(item.ItemType), type);
    };
    return countBuildingType(city, city.findPlayer(player.userID), type) +
           int(std::ranges::count_if(getBuildingsInVault(city, player), isOfKind));
}

bool isLimitReached(const Shard& city, const Player& player, buildingTypes type, bool isStored)
{
    const int limit = getBuildingMaxPerShard(type, player.researches, city.ShardID);
    // With a limit of 3, two buildings in the suburb and one in the vault, a new building is
    // refused (3 >= 3), but the stored one can be placed (2 >= 3 is false). A negative limit means
    // that there is none.
    const int count =
        isStored ? countBuildingType(city, city.findPlayer(player.userID), type) : countOwned(city, player, type);
    return limit >= 0 && count >= limit;
}

TransientUserData& putIntoVault(Player& player, ItemCategory category, int type, int64_t data, int level)
{
    // The first item of an empty vault gets the ID 0. Only present items are compared, so the ID
    // of a removed item can be given out again if it was the highest.
    int64_t highestID = -1;
    for (const TransientUserData& item : player.transientItems) highestID = std::max(highestID, item.ItemID);
    return player.transientItems.emplace_back(TransientUserData{.ItemID = highestID + 1,
                                                                .UserID = player.userID,
                                                                .ItemCategory = toInt(category),
                                                                .ItemType = type,
                                                                .level = level,
                                                                .data = data});
}

static constexpr int64_t kInVault = -1;  // in place of a city's ID; the item's ID then replaces the building's

// Plans are found by the pair of shard and building. If there is no plan at `from`, nothing
// changes, and a plan at `to` stays too.
static void moveFortPlan(Player& player, std::pair<int64_t, int32_t> from, std::pair<int64_t, int32_t> to)
{
    const auto keyOf = [](const CityDefenseSetups_Forts& fort) { return std::pair(fort.shardID, fort.buildingID); };
    const auto* plan = findIn(player.forts, from, keyOf);
    if (!plan) return;
    // Copied before the erasure below, which removes the entry that `plan` points to.
    CityDefenseSetups_Forts moved = *plan;
    std::tie(moved.shardID, moved.buildingID) = to;
    moved.damageData.reset();  // the fort is rebuilt without damage
    moved.repairing = false;
    // An old plan at the destination is replaced.
    std::erase_if(player.forts,
                  [&](const CityDefenseSetups_Forts& fort) { return keyOf(fort) == from || keyOf(fort) == to; });
    player.forts.push_back(std::move(moved));
}

void storeFortPlan(Player& player, int64_t shardID, int32_t buildingID, int64_t itemID)
{
    moveFortPlan(player, {shardID, buildingID}, {kInVault, int32_t(itemID)});
}

TransientUserData& putIntoVault(Player& player, int64_t shardID, const Building& building)
{
    // Barracks get their legion back when they are placed again.
    const bool isBarracks = building.Type() == buildingTypes::Barracks;
    // isBarracksOf() compares `data` with the ID of a legion, so barracks must store that here
    // instead of their own ID.
    TransientUserData& item =
        putIntoVault(player, ItemCategory::TYPE_BUILDING, toInt(building.Type()),
                     isBarracks ? building.B4_LegionID() : building.buildingID, building.buildingUpgradeRank());
    // getBuildingsInVault() finds the item by this city, and the general putIntoVault() doesn't
    // set it.
    item.cityID = cityIDAt(player, shardID);
    storeFortPlan(player, shardID, building.buildingID, item.ItemID);
    return item;
}

void restoreFortPlan(Player& player, int64_t itemID, int64_t shardID, int32_t buildingID)
{
    // Only the plan moves; the item itself stays in the vault until the caller removes it.
    moveFortPlan(player, {kInVault, int32_t(itemID)}, {shardID, buildingID});
}
