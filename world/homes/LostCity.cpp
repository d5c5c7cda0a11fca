#include "world/homes/LostCity.h"

#include "model/city/CityCards.h"
#include "model/city/Council.h"
#include "model/city/Suburb.h"
#include "model/city/Vault.h"
#include "model/rules/GameSettings.h"
#include "world/World.h"
#include "world/news/CardReports.h"
#include "world/politics/Membership.h"
#include "world/war/CityAttacks.h"
#include "world/war/Legions.h"

#include <algorithm>

namespace {

/// Those that live here wait for their next home.
void callLegionsHome(World& world, Citizen& citizen, int64_t cityShardID)
{
    for (Legion& legion : citizen.legions) {
        if (legion.homeShard != cityShardID) continue;
        endCityAttack(world, citizen, legion);
        if (legion.currentShard > 0) leadOut(world, legion);
        legion.homeShard = legion.startShard = legion.destShard = -1;
    }
}

void callCollectorsHome(Citizen& citizen, int64_t cityShardID, int cityID)
{
    std::erase_if(citizen.explorers, [=](const Explorer& party) { return party.ShardID == cityShardID; });
    if (const auto count = std::erase(citizen.explorerHomes, cityShardID))
        putIntoVault(citizen, ItemCategory::TYPE_EXPLORERS, 0, int64_t(count)).cityID = cityID;
}

/// They stand outside as friends, until he leads them in or builds their barracks anew.
void bringLegions(World& world, Citizen& citizen, const PlayerCityData& home)
{
    const auto livesElsewhere = [&](const Legion& legion) {
        return std::ranges::any_of(citizen.transientItems, [&](const TransientUserData& item) {
            return item.ItemCategory == toInt(ItemCategory::TYPE_BUILDING) &&
                   item.ItemType == toInt(buildingTypes::Barracks) && item.data == legion.legionID &&
                   item.cityID != home.ID;
        });
    };
    for (Legion& legion : citizen.legions) {
        if (legion.homeShard > 0 || livesElsewhere(legion)) continue;
        legion.homeShard = legion.startShard = legion.destShard = home.thisShardID;
        legion.startTime = legion.arrivalTime = world.now();
        legion.hostile = false;
    }
}

}

void leaveCity(World& world, Citizen& citizen, int slot)
{
    PlayerCityData& entry = citizen.cityData[size_t(slot)];
    const int64_t shardID = entry.thisShardID;
    if (shardID <= 0) return;
    callLegionsHome(world, citizen, shardID);
    callCollectorsHome(citizen, shardID, entry.ID);
    if (City* city = world.city(shardID)) {
        if (const auto resources = city->shard.getUserShardResources(citizen.userID))
            giveUpOffice(city->shard, *resources);
        citizen.lostForums[size_t(slot)] = takeDownSuburb(city->shard, citizen, entry.ID);
    }
    std::erase_if(world.places.at(shardID).residents,
                  [&](const ShardOccupancyData& resident) { return resident.userID == citizen.userID; });

    entry.thisShardID = -1;
    entry.evictionNoticeReason = EvictionReasons(-1);
    entry.evictionNoticeTime = DateTime::minimum();
    if (citizen.lastShardVisited == shardID) citizen.lastShardVisited = -1;
    showCityLeader(world, shardID);
}

void loseCity(World& world, Citizen& citizen, int slot, CityLostReasons reason)
{
    PlayerCityData& entry = citizen.cityData[size_t(slot)];
    const int64_t shardID = entry.thisShardID;
    if (shardID <= 0) return;
    if (const City* city = world.city(shardID))
        for (const Cards card : cardsInPlay(city->shard, citizen.userID))
            reportCard(world, citizen, ReportTypes::Cards_Card_Canceled, card, shardID, world.now());
    leaveCity(world, citizen, slot);
    entry.lostShardID = shardID;
    entry.lostReason = reason;
    if (reason == CityLostReasons::Evicted || reason == CityLostReasons::Inactivity) {
        std::erase_if(citizen.evictionBlockInfo,
                      [&](const EvictionBlockInfo& block) { return block.expiry < world.now(); });
        EvictionBlockInfo& block = citizen.evictionBlockInfo.emplace_back();
        block.userID = citizen.userID;
        block.shardID = shardID;
        block.expiry = world.now().plusSeconds(GameSettings::EVICTIONBLOCK_DURATION_HOURS * 3600);
        if (isPerson(citizen)) {
            Report report;
            report.reportType = ReportTypes::CityLost;
            report.shardID = shardID;
            report.reportData1 = toInt(reason);
            world.reports.write(citizen, report, world.now());
        }
    }
    MessageEvent& event = citizen.messageEvents.emplace_back();
    event.userID = citizen.userID;
    event.eventType = MessageEventTypes::CityLost;
    event.shardID = shardID;
    event.messageDate = world.now();
    event.data1 = toInt(reason);
}

void returnWhatWasLost(World& world, Citizen& citizen, int slot)
{
    const PlayerCityData& entry = citizen.cityData[size_t(slot)];
    City* city = world.city(entry.thisShardID);
    if (!city) return;
    const buildingTypes forum = std::exchange(citizen.lostForums[size_t(slot)], buildingTypes::Empty);
    returnBelongings(city->shard, citizen, entry.ID, forum);
    bringLegions(world, citizen, entry);
    std::erase_if(citizen.transientItems, [&](const TransientUserData& item) {
        const bool isHere = item.cityID == entry.ID && item.ItemCategory == toInt(ItemCategory::TYPE_EXPLORERS);
        if (isHere) citizen.explorerHomes.insert(citizen.explorerHomes.end(), size_t(item.data), entry.thisShardID);
        return isHere;
    });
}
