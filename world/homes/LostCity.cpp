#include "world/homes/LostCity.h"

#include "base/Find.h"
#include "model/actions/CollectDailyCP.h"
#include "model/city/CityCards.h"
#include "model/city/Council.h"
#include "model/city/Suburb.h"
#include "model/city/Threats.h"
#include "model/city/Vault.h"
#include "model/rules/Belongings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Legions.h"
#include "model/shard/PlayerSlots.h"
#include "world/World.h"
#include "world/homes/Evictions.h"
#include "world/maker/CityMaker.h"
#include "world/news/CardReports.h"
#include "world/politics/Membership.h"
#include "world/war/Battles.h"
#include "world/war/CityAttacks.h"
#include "world/war/Legions.h"
#include "world/war/Travel.h"

#include <algorithm>

namespace {

// In the vault's items and in kept cards, `cityID` names the home for which they are kept.

bool isEviction(CityLostReasons reason)
{
    return reason == CityLostReasons::Evicted || reason == CityLostReasons::Inactivity;
}

/// Recalls the legions that live in the city. They have no home until the player gets another city.
void recallLegions(World& world, Citizen& citizen, int64_t cityShardID)
{
    for (Legion& legion : citizen.legions) {
        if (legion.homeShard != cityShardID) continue;
        callOffCityAttack(world, citizen, legion, MoreReportTypes::CityAttack_HomeGone);
        if (isInCity(legion)) leadOut(world, legion);
        legion.homeShard = legion.startShard = legion.destShard = -1;
    }
}

/// Ends attacks on the player's suburb, so that they don't hit its next owner.
void endAttacksOn(World& world, const Shard& city, const Citizen& citizen)
{
    const PlayerID target = city.findPlayer(citizen.userID);
    const auto attacksCitizen = [&](const Legion& legion) { return isAttackingResident(legion, city, target); };
    const auto isAttacker = [&](const Citizen& player) {
        return !player.cityAttacks.empty() && std::ranges::any_of(player.legions, attacksCitizen);
    };
    for (Citizen* attacker : world.citizens.findAll(isAttacker))
        for (Legion& legion : attacker->legions)
            if (attacksCitizen(legion))
                callOffCityAttack(world, *attacker, legion, MoreReportTypes::CityAttack_TargetGone);
}

/// Dismisses the city's collectors. What they carry, and their number, goes into the vault.
void dismissCollectors(Citizen& citizen, int64_t cityShardID, int cityID)
{
    for (const Explorer& party : citizen.explorers)
        if (party.ShardID == cityShardID && party.State == ExplorerStates::Return && party.AmountRemaining > 0)
            putIntoVault(citizen, ItemCategory::TYPE_COMMODITY, toInt(party.CommodityType), party.AmountRemaining)
                .cityID = cityID;
    eraseFrom(citizen.explorers, cityShardID, &Explorer::ShardID);
    if (const auto count = std::erase(citizen.explorerHomes, cityShardID))
        putIntoVault(citizen, ItemCategory::TYPE_EXPLORERS, 0, int64_t(count)).cityID = cityID;
}

/// Keeps the running cards for the player's next suburb.
void keepCards(Citizen& citizen, const Shard& city, const ShardResources& slot, int cityID)
{
    for (const ShardInPlayCard& card : getShardInPlayCards(slot))
        if (const int64_t remaining = card.endTick() - city.gameTick(); remaining > 0)
            citizen.keptCards.push_back(
                {.cityID = cityID, .card = card.cardType, .data = card.data, .millisecondsLeft = remaining});
}

void returnCards(Citizen& citizen, Shard& city, int cityID)
{
    const auto slot = city.getUserShardResources(citizen.userID);
    if (!slot) return;
    // A card for which the city has no free entry stays kept.
    std::erase_if(citizen.keptCards, [&](const KeptCard& kept) {
        return kept.cityID == cityID && addCard(*slot, {.startTick = city.gameTick(),
                                                        .duration = kept.millisecondsLeft,
                                                        .cardType = kept.card,
                                                        .data = kept.data});
    });
}

/// Forgets the player's battles against barbarian camps in this city. The suburb's next owner finds new camps.
void forgetCampBattles(Citizen& citizen, int64_t cityShardID)
{
    eraseFrom(citizen.beatenCamps, cityShardID, &BeatenCamp::shardID);
    eraseFrom(citizen.campArmies, cityShardID, &CampArmy::shardID);
}

/// Ends the player's attacks on a city in which the player settles, and on its places. While one legion captures a plot
/// there, another may be attacking a resident.
void endAttacksBy(World& world, Citizen& citizen, int64_t cityShardID)
{
    for (Legion& legion : citizen.legions) {
        if (legion.currentShard == cityShardID)
            callOffCityAttack(world, citizen, legion, MoreReportTypes::CityAttack_MovedThere);
        // If the legion is recalled to the place that it left, it arrives there as a friend.
        if (world.places.ownerOf(legion.startShard) == cityShardID)
            recordHostilityAtStart(citizen, legion, /*wasHostile=*/false);
        if (world.places.ownerOf(legion.destShard) == cityShardID) legion.hostile = false;
    }
}

/// Assigns homeless legions to the new city. They stand outside as friends until the player leads them in or rebuilds
/// their barracks.
void bringLegions(World& world, Citizen& citizen, const PlayerCityData& suburb)
{
    // Barracks in the vault are kept for one of the player's homes. Their legion waits for that home's next city.
    const auto waitsForOtherCity = [&](const Legion& legion) {
        return std::ranges::any_of(citizen.transientItems, [&](const TransientUserData& item) {
            return isBarracksOf(legion.legionID, item) && item.cityID != suburb.ID;
        });
    };
    for (Legion& legion : citizen.legions) {
        if (legion.homeShard > 0 || waitsForOtherCity(legion)) continue;
        legion.homeShard = suburb.thisShardID;
        standBefore(legion, legion.homeShard, world.now());
        legion.hostile = false;
    }
}

}

void leaveCity(World& world, Citizen& citizen, int cityID)
{
    PlayerCityData& suburb = *findSuburb(citizen, cityID);
    const int64_t shardID = suburb.thisShardID;
    if (!isFounded(suburb)) return;
    recallLegions(world, citizen, shardID);
    dismissCollectors(citizen, shardID, cityID);
    if (City* city = world.city(shardID)) {
        const PlayerID player = city->shard.findPlayer(citizen.userID);
        const int plot = city->shard.findForum(player);
        if (plot > 0) endAttacksOn(world, city->shard, citizen);
        if (const auto slot = city->shard.getUserShardResources(citizen.userID)) {
            removeFromOffice(city->shard, *slot);
            // Players can claim a reward for the goods that others collected in their suburb on the day before. As the
            // suburb's record is deleted below, they now get this reward, and then the one for today.
            const auto claimReward = [&] {
                if (CollectDailyCP::check(city->shard, citizen, {}) == kAccepted)
                    CollectDailyCP::grant(city->shard, citizen);
            };
            claimReward();
            copyDailyCollectionData(city->shard, slot->ID);
            claimReward();
            keepCards(citizen, city->shard, *slot, cityID);
        }
        for (const int64_t ownedID : world.places.ownedBy(shardID))
            clearTownCardOwners(world, ownedID, shardID, player);
        const MovedForum forum = moveSuburbToVault(city->shard, citizen, cityID);
        citizen.haveBalancesChanged = true;
        citizen.lostForums[cityID] = forum.type;
        citizen.lostForumSeconds[cityID] = forum.secondsLeft;
        if (plot > 0 && world.hasMap()) laySuburbGround(city->shard, plot);
        endBattlesWithoutTarget(world, shardID);
    }
    forgetCampBattles(citizen, shardID);
    eraseFrom(world.places.at(shardID).residents, citizen.userID, &ShardOccupancyData::userID);

    suburb.thisShardID = -1;
    clearEvictionNotice(suburb);
    if (citizen.lastShardVisited == shardID) citizen.lastShardVisited = -1;
    updateCityLeader(world, shardID);  // the player may have been the leader
}

void loseCity(World& world, Citizen& citizen, int cityID, CityLostReasons reason)
{
    PlayerCityData& suburb = *findSuburb(citizen, cityID);
    const int64_t shardID = suburb.thisShardID;
    if (!isFounded(suburb)) return;
    if (const City* city = world.cities.read(shardID))
        for (const Cards card : getCardsInPlay(city->shard, citizen.userID))
            reportCard(world, citizen, ReportTypes::Cards_Card_Canceled, card, shardID, world.now());
    leaveCity(world, citizen, cityID);
    // leaveCity() has kept the running cards for the next city, but they end when a city is lost.
    eraseFrom(citizen.keptCards, cityID, &KeptCard::cityID);
    suburb.lostShardID = shardID;
    suburb.lostReason = reason;
    if (isEviction(reason)) {
        std::erase_if(citizen.evictionBlockInfo,
                      [&](const EvictionBlockInfo& block) { return block.expiry < world.now(); });
        citizen.evictionBlockInfo.push_back({.userID = citizen.userID,
                                             .shardID = shardID,
                                             .expiry = world.now() + GameSettings::EVICTIONBLOCK_DURATION_HOURS * 1h});
    }
    reportCityLoss(world, citizen, shardID, reason);
}

void reportCityLoss(World& world, Citizen& citizen, int64_t cityShardID, CityLostReasons reason)
{
    citizen.messageEvents.push_back({.userID = citizen.userID,
                                     .eventType = MessageEventTypes::CityLost,
                                     .shardID = cityShardID,
                                     .messageDate = world.now(),
                                     .data1 = toInt(reason)});
}

void restoreBelongings(World& world, Citizen& citizen, int cityID)
{
    const PlayerCityData& suburb = *findSuburb(citizen, cityID);
    City* city = world.city(suburb.thisShardID);
    if (!city) return;
    const MovedForum forum{std::exchange(citizen.lostForums[cityID], buildingTypes::Empty),
                           std::exchange(citizen.lostForumSeconds[cityID], 0)};
    restoreFromVault(city->shard, citizen, cityID, forum);
    returnCards(citizen, city->shard, cityID);
    bringLegions(world, citizen, suburb);
    endAttacksBy(world, citizen, suburb.thisShardID);
    std::erase_if(citizen.transientItems, [&](const TransientUserData& item) {
        const bool areCollectors = item.cityID == cityID && item.ItemCategory == toInt(ItemCategory::TYPE_EXPLORERS);
        if (areCollectors)
            citizen.explorerHomes.insert(citizen.explorerHomes.end(), size_t(item.data), suburb.thisShardID);
        return areCollectors;
    });
}
