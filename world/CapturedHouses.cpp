#include "world/CapturedHouses.h"

#include "model/rules/Buildings.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/MilitaryEnums.h"

#include <algorithm>

namespace {

bool isGone(const TransientUserData& item, DateTime now)
{
    return item.ItemCategory == toInt(ItemCategory::TYPE_CAPTURED_BUILDING) && item.data > 0 && item.data < now.ticks;
}

bool isStoredHouse(const TransientUserData& item, int32_t cityID)
{
    return item.cityID == cityID && item.ItemCategory == toInt(ItemCategory::TYPE_BUILDING) &&
           isHouse(buildingTypes(item.ItemType));
}

/// Those that stand in the city and those that he keeps for it.
bool hasRoomForAHouse(World& world, const Citizen& citizen, int32_t cityID)
{
    const auto home = std::ranges::find(citizen.cityData, cityID, &PlayerCityData::ID);
    const City* city = home != citizen.cityData.end() ? world.city(home->thisShardID) : nullptr;
    if (!city) return false;
    auto houses = std::ranges::count_if(citizen.transientItems,
                                        [&](const TransientUserData& item) { return isStoredHouse(item, cityID); });
    for (const Building& its : city->shard.getPlayerBuildings(city->shard.findPlayer(citizen.userID)))
        houses += isHouse(its.Type());
    return houses < getBuildingMaxPerShard(buildingTypes::House, citizen.researches, home->thisShardID);
}

}

int countCapturedHouses(const Citizen& citizen, int32_t cityID, DateTime now)
{
    return int(std::ranges::count_if(citizen.transientItems, [&](const TransientUserData& item) {
        return item.cityID == cityID && item.ItemCategory == toInt(ItemCategory::TYPE_CAPTURED_BUILDING) &&
               !isGone(item, now);
    }));
}

ErrorCodes manageCapturedBuildings(World& world, Citizen& citizen, const ManageCapturedBuildingsParams& request,
                                   ManageCapturedBuildings_ReturnData& reply)
{
    using enum ErrorCodes;
    using enum CapturedBuildingActions;
    std::vector<TransientUserData>& items = citizen.transientItems;
    std::erase_if(items, [&](const TransientUserData& item) { return isGone(item, world.now()); });
    const auto captured = std::ranges::find(items, request.capturedBuildingTransientID, &TransientUserData::ItemID);
    if (request.action != Take && request.action != Swap && request.action != Delete)
        return ERROR_CODE__MANAGED_CAPTURED_BUILDING__UNKNOWN_ACTION;
    if (captured == items.end() || captured->ItemCategory != toInt(ItemCategory::TYPE_CAPTURED_BUILDING))
        return ERROR_CODE__MANAGED_CAPTURED_BUILDING__INVALID_ITEM;
    if (captured->data > 0) return ERROR_CODE__MANAGED_CAPTURED_BUILDING__BEING_DELETED;

    if (request.action == Delete) {
        constexpr int64_t secondsOfADay = 86'400;
        captured->data =
            world.now().plusSeconds(world.settings().CaptureBuildingDeleteDuration_Days * secondsOfADay).ticks;
    } else if (request.action == Take) {
        if (!hasRoomForAHouse(world, citizen, captured->cityID))
            return ERROR_CODE__MANAGED_CAPTURED_BUILDING__TOO_MANY_HOUSES;
        captured->ItemCategory = toInt(ItemCategory::TYPE_BUILDING);
    } else {
        const auto stored = std::ranges::find(items, request.swappedBuildingTransientID, &TransientUserData::ItemID);
        if (stored == items.end() || !isStoredHouse(*stored, captured->cityID))
            return ERROR_CODE__MANAGED_CAPTURED_BUILDING__INVALID_ITEM;
        if (stored->ItemType >= captured->ItemType) return ERROR_CODE__MANAGED_CAPTURED_BUILDING__LEVEL_TOO_LOW;
        captured->ItemCategory = toInt(ItemCategory::TYPE_BUILDING);
        items.erase(stored);
    }
    reply.transientItems = items;
    return kAccepted;
}
