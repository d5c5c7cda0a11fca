#include "world/LostCity.h"

#include "model/city/Council.h"
#include "model/city/Suburb.h"
#include "model/city/Vault.h"
#include "model/layer/Combat.h"
#include "world/Alliance.h"
#include "world/World.h"

#include <algorithm>

namespace {

constexpr int64_t closedAfterEviction = 168 * 3600;  // seconds

/// Those that live here wait in their barracks until these stand again.
void callLegionsHome(World& world, Citizen& citizen, int64_t cityShardID)
{
    for (Legion& legion : citizen.legions) {
        if (legion.homeShard != cityShardID) continue;
        City* city = legion.currentShard > 0 ? world.city(legion.currentShard) : nullptr;
        if (auto marker = city ? city->shard.getEPtr(legion.currentShardEntityID) : std::nullopt;
            marker && marker->E4_LegionOrArmyID() == legion.legionID) {
            removeFromCombatLayer(city->shard, *marker);
            marker->clearEntity();
        }
        legion.homeShard = legion.currentShard = legion.activeShard = legion.startShard = legion.destShard = -1;
        legion.currentShardEntityID = -1;
        legion.cancelled = false;
    }
}

void callCollectorsHome(Citizen& citizen, int64_t cityShardID, int cityID)
{
    std::erase_if(citizen.explorers, [=](const Explorer& party) { return party.ShardID == cityShardID; });
    if (const auto count = std::erase(citizen.explorerHomes, cityShardID))
        putIntoVault(citizen, ItemCategory::TYPE_EXPLORERS, 0, int64_t(count)).cityID = cityID;
}

}

void loseCity(World& world, Citizen& citizen, int slot, CityLostReasons reason)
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
    entry.lostShardID = shardID;
    entry.lostReason = reason;
    entry.evictionNoticeReason = EvictionReasons(-1);
    if (citizen.lastShardVisited == shardID) citizen.lastShardVisited = -1;
    if (reason == CityLostReasons::Evicted || reason == CityLostReasons::Inactivity) {
        std::erase_if(citizen.evictionBlockInfo,
                      [&](const EvictionBlockInfo& block) { return block.expiry < world.now(); });
        EvictionBlockInfo& block = citizen.evictionBlockInfo.emplace_back();
        block.userID = citizen.userID;
        block.shardID = shardID;
        block.expiry = world.now().plusSeconds(closedAfterEviction);
    }
    MessageEvent& event = citizen.messageEvents.emplace_back();
    event.userID = citizen.userID;
    event.eventType = MessageEventTypes::CityLost;
    event.shardID = shardID;
    event.messageDate = world.now();
    event.data1 = toInt(reason);
    showCityLeader(world, shardID);
}

void returnWhatWasLost(World& world, Citizen& citizen, int slot)
{
    const PlayerCityData& entry = citizen.cityData[size_t(slot)];
    City* city = world.city(entry.thisShardID);
    if (!city) return;
    const buildingTypes forum = std::exchange(citizen.lostForums[size_t(slot)], buildingTypes::Empty);
    returnBelongings(city->shard, citizen, entry.ID, forum);
    std::erase_if(citizen.transientItems, [&](const TransientUserData& item) {
        const bool isHere = item.cityID == entry.ID && item.ItemCategory == toInt(ItemCategory::TYPE_EXPLORERS);
        if (isHere) citizen.explorerHomes.insert(citizen.explorerHomes.end(), size_t(item.data), entry.thisShardID);
        return isHere;
    });
}
