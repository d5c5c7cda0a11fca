#include "model/actions/BuildingDonations.h"

#include "base/Find.h"
#include "model/actions/Warehouse.h"
#include "model/city/CityCards.h"
#include "model/city/CityHistory.h"
#include "model/city/Threats.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "model/rules/Construction.h"
#include "model/rules/Quests.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"

#include <algorithm>
#include <array>

using enum ErrorCodes;
using ShardIdentifier::isResourceShard;

namespace {

using Reply = BuildingDonations_ReturnData;

/// The fields for one commodity in a building and in the reply. The fields of buildings are named after wharves, but
/// all buildings use them.
struct Stock {
    Commodities commodity;
    int32_t (Building::*held)() const;
    void (Building::*setHeld)(int32_t);
    int32_t Reply::*heldAfter;
    int32_t Reply::*consumed;
};

#define STOCK(commodity, nameInBuilding, nameInReply)                                                                  \
    Stock                                                                                                              \
    {                                                                                                                  \
        Commodities::commodity, &Building::B4_Wharf_##nameInBuilding, &Building::set_B4_Wharf_##nameInBuilding,        \
            &Reply::donatedBuildingLevel##nameInReply, &Reply::consumed##nameInReply                                   \
    }

const std::array kStocks{
    STOCK(Wood, Wood, Wood),       STOCK(Stone, Stone, Stone),
    STOCK(Clay, Clay, Clay),       STOCK(Iron, Iron, Iron),
    STOCK(Marble, Marble, Marble), STOCK(Exotic_plants, Exotic_Plants, ExoticPlants),
    STOCK(Gold, Gold, Gold),       STOCK(Exotic_Animals, Exotic_Animals, ExoticAnimals),
};

int64_t amountHeld(const Building& building, Commodities commodity)
{
    if (commodity == Commodities::fakeCoin) return building.B6_Wharf_Coin();
    const auto* stock = findIn(kStocks, commodity, &Stock::commodity);
    return stock ? (building.*stock->held)() : 0;
}

std::vector<BuildingUpgradeData> nextRankCosts(const Shard& shard, const Building& building)
{
    return getProductionBuildingUpgradeCosts(building.Type(), building.buildingUpgradeRank(), shard.ShardID,
                                             getDonationReduction(shard, building.Type()))
        .costs;
}

/// The amount of a commodity that is missing for the next rank.
int64_t missingAmount(const Shard& shard, const Building& building, Commodities commodity)
{
    const auto needs = BuildingDonations::needsOf(shard, building);
    const auto* need = findIn(needs, commodity, &BuildingDonations::Need::commodity);
    return need ? std::max<int64_t>(0, need->needed - need->held) : 0;
}

}

bool BuildingDonations::isLocked(const Shard& shard, const Building& building)
{
    const bool isUnlockedFromStart = isResourceShard(shard.ShardID) && building.Type() == buildingTypes::Docks;
    return building.buildingUpgradeRank() == 0 && !building.B1_Unlocked() && !isUnlockedFromStart;
}

bool BuildingDonations::hasHighestRank(const Shard& shard, const Building& building)
{
    return building.buildingUpgradeRank() >= getUpgradeBuildingNumLevels(building.Type(), shard.ShardID);
}

std::vector<BuildingDonations::Need> BuildingDonations::needsOf(const Shard& shard, const Building& building)
{
    using enum Commodities;
    std::vector<Need> needs;
    for (const Commodities good : {Wood, Stone, Clay, fakeCoin, Iron, Exotic_plants, Exotic_Animals, Marble, Gold})
        needs.push_back({good, amountHeld(building, good)});
    if (!hasHighestRank(shard, building))
        for (const auto& [commodity, amount] : nextRankCosts(shard, building))
            if (auto* need = findIn(needs, commodity, &Need::commodity)) need->needed = amount;
    return needs;
}

ErrorCodes BuildingDonations::check(const Shard& shard, const Player& player, const Store* store, const Params& request)
{
    if (!store) return ERROR_CODE_BUILDING_DONATE__NO_FORUM;
    const auto building = shard.findBuilding(request.thisBuildingID);
    if (!building || !isBuildingDonationUpgradeable(building->Type(), isResourceShard(shard.ShardID)))
        return ERROR_CODE_BUILDING_DONATE__NO_VALID_BUILDING;
    if (isWharf(building->Type()) && !isWharfUnlocked(shard, *building))
        return ERROR_CODE_BUILDING_DONATE__WHARF_NOT_AVAILABLE;
    const bool isExpectedRank =  // a negative number stands for any rank
        request.currentBuildingRank < 0 || request.currentBuildingRank == building->buildingUpgradeRank();
    if (!isExpectedRank) return ERROR_CODE_GENERIC_MISMATCHED_VALUES;
    if (hasHighestRank(shard, *building)) return ERROR_CODE_BUILDING_DONATE__AT_MAX_LEVEL;

    // Two special commodities aren't donated: one unlocks the building, the other upgrades it.
    if (request.commodity == Commodities::fakeImperialPoints) {
        if (!isLocked(shard, *building) || request.amount != getBuildingUnlockCost(building->Type()))
            return ERROR_CODE_BUILDING_DONATE__INCORRECT_UNLOCK_IP;
        return player.imperialPoints() >= double(request.amount) ? kAccepted
                                                                 : ERROR_CODE_BUILDING_DONATE__NOT_ENOUGH_IP;
    }
    if (isLocked(shard, *building)) return ERROR_CODE_BUILDING_DONATE__NEEDS_TO_BE_UNLOCKED;

    if (request.commodity == Commodities::fakeCommand_DoUpgrade) {
        const bool hasPrice = !nextRankCosts(shard, *building).empty();  // watchtowers have none
        const bool isPaid = hasPrice && std::ranges::all_of(needsOf(shard, *building), &Need::isMet);
        return isPaid ? kAccepted : ERROR_CODE_BUILDING_DONATE__NOT_ENOUGH_RESOURCES;
    }
    if (missingAmount(shard, *building, request.commodity) == 0) return ERROR_CODE_BUILDING_DONATE__INVALID_COMMODITY;
    const bool isAffordable =
        request.amount > 0 && double(request.amount) <= amountHeld(*store, player, request.commodity);
    return isAffordable ? kAccepted : ERROR_CODE_BUILDING_DONATE__NOT_ENOUGH_RESOURCES;
}

void BuildingDonations::grant(const Shard& shard, Player& player, Store& store, const Params& request,
                              ReturnData& reply)
{
    const Building building = *shard.getBuildingPtr(request.thisBuildingID);
    reply.donatedBuildingID = request.thisBuildingID;
    reply.donatedBuildingLevel = building.buildingUpgradeRank();
    reply.commodityDonated = request.commodity;
    reply.donatedBuildingLevelCoin = building.B6_Wharf_Coin();
    for (const Stock& stock : kStocks) reply.*stock.heldAfter = (building.*stock.held)();
    const auto addToHeldAfter = [&](Commodities commodity, int64_t amount) {
        if (commodity == Commodities::fakeCoin) reply.donatedBuildingLevelCoin += amount;
        if (const auto* stock = findIn(kStocks, commodity, &Stock::commodity))
            reply.*stock->heldAfter += int32_t(amount);
    };

    if (request.commodity == Commodities::fakeImperialPoints) {
        player.spendImperialPoints(double(request.amount));
        reply.unlocked = true;
        reply.donatedBuildingLevel = 1;  // unlocking includes the first rank
        return;
    }
    if (request.commodity == Commodities::fakeCommand_DoUpgrade) {
        for (const auto& [commodity, needed] : nextRankCosts(shard, building)) addToHeldAfter(commodity, -needed);
        ++reply.donatedBuildingLevel;
        return;
    }

    const int64_t donation = std::min(request.amount, missingAmount(shard, building, request.commodity));
    addToHeldAfter(request.commodity, donation);
    if (request.commodity == Commodities::fakeCoin) {
        player.coinBase -= double(donation);
        reply.consumedCoin = int32_t(donation);
    }
    if (const auto* stock = findIn(kStocks, request.commodity, &Stock::commodity))
        reply.*stock->consumed = int32_t(donation);
    // In a city, apply() takes the goods from the player's store. A town has no stores, so the goods are taken here,
    // from the city that owns the town.
    if (isResourceShard(shard.ShardID)) updateStore(store, reply);
}

void BuildingDonations::apply(Shard& shard, int64_t userID, const ReturnData& granted)
{
    auto building = shard.findBuilding(granted.donatedBuildingID);
    if (!building || !isBuildingDonationUpgradeable(building->Type(), isResourceShard(shard.ShardID))) return;
    auto ownSlot = shard.getUserShardResources(userID);
    for (const Stock& stock : kStocks) {
        ((*building).*stock.setHeld)(granted.*stock.heldAfter);
        if (ownSlot) ownSlot->addCommodity(stock.commodity, -(granted.*stock.consumed));
    }
    building->set_B6_Wharf_Coin(granted.donatedBuildingLevelCoin);
    building->set_buildingUpgradeRank(uint8_t(granted.donatedBuildingLevel));
    building->set_B1_Unlocked(1);  // the request has unlocked it, or it was unlocked before
    cityWatchUpgraded(shard, *building);

    const bool isRecorded = granted.historySlot >= 0 && granted.historyData;
    if (!isRecorded) return;
    setHistoryData(shard, *granted.historyData, granted.historySlot, granted.numSlots);
    const int nextSlot = granted.historySlot + granted.numSlots;
    shard.variables().set_VAR4_ShardHistoryNextSlot(nextSlot % historyCapacity(shard));
}

void BuildingDonations::updateStore(Store& store, const ReturnData& granted)
{
    for (const Stock& stock : kStocks) store.take(stock.commodity, granted.*stock.consumed);
}

int BuildingDonations::donatedAmount(const ReturnData& reply)
{
    const auto* stock = findIn(kStocks, reply.commodityDonated, &Stock::commodity);
    return stock ? reply.*stock->consumed : reply.consumedCoin;
}

void BuildingDonations::updateStatistics(Player& player, const Params&, const ReturnData& reply)
{
    const bool isCity = ShardIdentifier::isPlayerShard(reply.thisShardID);
    if (isCity) count(player, Statistics::STAT_CentreDonationCount);
    if (reply.unlocked || reply.commodityDonated == Commodities::fakeCommand_DoUpgrade)
        count(player, isCity ? Statistics::STAT_CentreUpgradeCount : Statistics::STAT_TownBuildingUpgradeCount);
}
