/*
 * Builds, checks and carries out the player's decision about a captured house in the vault. The
 * three makers fill one kind of request, which check() tests and grant() then applies to the
 * player's list of items. A captured house and a kept one differ in their category, so keeping a
 * house means changing that field. grant() needs an accepted check, as it dereferences the house
 * it looks up.
 */
#include "model/actions/ManageCapturedBuildings.h"

#include "model/city/Vault.h"
#include "model/rules/Buildings.h"

using enum ErrorCodes;
using enum CapturedBuildingActions;

namespace {

constexpr int64_t kNoSwap = -1;  // in place of the ID of a swapped building

ManageCapturedBuildingsParams makeRequest(int64_t capturedID, int64_t swappedID, CapturedBuildingActions action)
{
    return {.capturedBuildingTransientID = capturedID, .swappedBuildingTransientID = swappedID, .action = action};
}

}

ManageCapturedBuildingsParams ManageCapturedBuildings::CapturedBuilding_Take(int64_t transientID)
{
    return makeRequest(transientID, kNoSwap, Take);
}

ManageCapturedBuildingsParams ManageCapturedBuildings::CapturedBuilding_Swap(int64_t capturedID, int64_t swappedID)
{
    return makeRequest(capturedID, swappedID, Swap);
}

ManageCapturedBuildingsParams ManageCapturedBuildings::CapturedBuilding_Delete(int64_t transientID)
{
    return makeRequest(transientID, kNoSwap, Delete);
}

ErrorCodes ManageCapturedBuildings::check(const Player& player, const Moment& moment, const Params& request)
{
    // The bounds rely on the order of the enum: an action placed after Delete would be refused
    // here.
    if (!isBetween(request.action, Take, Delete)) return ERROR_CODE__MANAGED_CAPTURED_BUILDING__UNKNOWN_ACTION;
    const auto* captured = findInVault(player, request.capturedBuildingTransientID);
    if (!captured || !isCapturedHouse(*captured, moment.now))
        return ERROR_CODE__MANAGED_CAPTURED_BUILDING__INVALID_ITEM;
    // A house already discarded can't be taken any more, nor discarded again, which would restart
    // its delay.
    if (deletionTime(*captured) != DateTime()) return ERROR_CODE__MANAGED_CAPTURED_BUILDING__BEING_DELETED;
    if (request.action != Swap) return kAccepted;

    // The house given up must be an ordinary one of the same city, so one captured house can't pay
    // for another.
    const auto* stored = findInVault(player, request.swappedBuildingTransientID);
    const bool isHouseOfSameCity = stored && stored->cityID == captured->cityID &&
                                   stored->ItemCategory == toInt(ItemCategory::TYPE_BUILDING) &&
                                   isHouse(buildingTypes(stored->ItemType));
    if (!isHouseOfSameCity) return ERROR_CODE__MANAGED_CAPTURED_BUILDING__INVALID_ITEM;
    // An equal level is refused too: type 12 replaces 11, but not 12.
    const bool isCapturedHigher = captured->ItemType > stored->ItemType;  // the level of a house is its type
    return isCapturedHigher ? kAccepted : ERROR_CODE__MANAGED_CAPTURED_BUILDING__LEVEL_TOO_LOW;
}

void ManageCapturedBuildings::grant(Player& player, const Moment& moment, const Params& request, ReturnData& reply)
{
    std::vector<TransientUserData>& items = player.transientItems;
    TransientUserData& captured = *findInVault(player, request.capturedBuildingTransientID);
    // Discarding only notes the time of removal, so with a setting of 3 days the house stays
    // listed for 72 hours. Taking and swapping both turn it into an ordinary building.
    if (request.action == Delete)
        captured.data = (moment.now + moment.settings.CaptureBuildingDeleteDuration_Days * 24h).ticks;
    else captured.ItemCategory = toInt(ItemCategory::TYPE_BUILDING);
    // The reference to the captured house must not be used from here on, since erasing moves the
    // items. Expired captured houses are cleared out with every action, not just with Delete.
    std::erase_if(items, [&](const TransientUserData& item) {
        const bool isSwapped = request.action == Swap && item.ItemID == request.swappedBuildingTransientID;
        const bool wasCaptured = item.ItemCategory == toInt(ItemCategory::TYPE_CAPTURED_BUILDING);
        const bool hasDisappeared = wasCaptured && !isCapturedHouse(item, moment.now);  // was discarded days ago
        return isSwapped || hasDisappeared;
    });
    reply.transientItems = items;
}
