#include "model/city/Suburb.h"

#include "model/city/BuildTeams.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/CityHistory.h"
#include "model/city/Docks.h"
#include "model/city/Vault.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "model/rules/Houses.h"
#include "model/shard/Tiles.h"

namespace {

/// The vault keeps the plan of a fort by the ID of the building's item. A forum has no item there, so its plan gets a
/// negative number, which is never the ID of an item.
int64_t forumPlanID(int cityID) { return -1 - int64_t{cityID}; }

}

void collectStoredPoints(Player& player, const Building& source)
{
    if (isForum(source.Type())) {
        player.coinBase += int(getCoinFromForumTax(source.B4_Stored_Forum_Tax()));
    } else if (isHouse(source.Type())) {
        player.prestigeLevel += source.B4_StoredPrestige();
        player.senatePointLevel += source.B4_StoredSenatePoints();
    }
}

int countWaitingGoods(const Building& source) { return isWorkshop(source.Type()) ? source.storedUnits() : 0; }

void addGoods(ShardResources store, const Building& source, int amount)
{
    if (amount < 1) return;
    store.addCommodity(getCommodityTypeFromBuildingType(source.Type()), amount);
}

void clearCardOwners(Shard& shard, std::optional<PlayerID> player)
{
    for (int i = 0; i < ShardVariables::VAR_CityCardsCount; ++i)
        if (CityCardEntry card = *shard.variables().VAR_CityCards(i);
            !player || card.VAR1_CityCards_PlayerID() == *player)
            card.set_VAR1_CityCards_PlayerID(PlayerID::Nobody);
}

/// Removes the traces of a player whose number and slot may be given to another one.
static void clearResident(Shard& shard, PlayerID player, int forumID)
{
    clearCardOwners(shard, player);
    for (int i = 0; i < kNumDocks * ShardVariables::VAR_Dock_ExportSlot_Count; ++i)
        if (DockExportSlot waiting = *shard.variables().VAR_Dock_ExportSlots(i); waiting.Player() == player)
            waiting.set_Player(PlayerID::Nobody);
    wipeShardHistoryForForumID(shard, forumID);
    wipeCollectionHistoryForForumID(shard, forumID);
}

MovedForum moveSuburbToVault(Shard& shard, Player& player, int cityID)
{
    const PlayerID owner = shard.findPlayer(player.userID);
    auto slot = shard.getUserShardResources(player.userID);
    if (owner == PlayerID::Nobody || !slot) return {};

    MovedForum forum;
    const int64_t now = shard.gameTick();
    for (Building building : shard.getPlayerBuildings(owner)) {
        const buildingTypes type = building.Type();
        const int secondsLeft = building.secondsLeft(now);
        collectStoredPoints(player, building);
        addGoods(*slot, building, countWaitingGoods(building));
        if (isForum(type)) {
            forum = {type, secondsLeft};
            storeFortPlan(player, shard.ShardID, building.buildingID, forumPlanID(cityID));
            // The suburb's area belongs to nobody now.
            shard.setPlayerZoneMapping(shard.getZone(tileOf(building)), PlayerID::Nobody);
        } else {
            putIntoVault(player, shard.ShardID, building).secondsLeft = secondsLeft;
        }
        removeBuilding(shard, building, Remains::Grass);
    }
    for (const Commodities goods : getCombinedDisplayOrder())
        if (const double amount = slot->getCommodity(goods); amount >= 1)
            putIntoVault(player, ItemCategory::TYPE_COMMODITY, toInt(goods), int64_t(amount)).cityID = cityID;
    clearResident(shard, owner, slot->ID);
    slot->Clear();
    shard.variables().set_VAR1_HouseConnectionsRecalc(true);
    return forum;
}

void restoreFromVault(Shard& shard, Player& player, int cityID, const MovedForum& forum)
{
    auto slot = shard.getUserShardResources(player.userID);
    if (!slot) return;
    // Puts the goods of this city into the store and removes their items from the vault.
    std::erase_if(player.transientItems, [&](const TransientUserData& item) {
        if (item.cityID != cityID || item.ItemCategory != toInt(ItemCategory::TYPE_COMMODITY)) return false;
        slot->addCommodity(Commodities(item.ItemType), double(item.data));
        return true;
    });
    auto building = shard.getUserForum(player.userID);
    restoreFortPlan(player, forumPlanID(cityID), shard.ShardID, building->buildingID);
    // Each level of a forum is a type. The old forum is only restored if it was higher than the new one.
    if (!isForum(forum.type) || forum.type <= building->Type()) return;
    building->set_Type(forum.type);
    if (forum.secondsLeft < 1) return;
    building->set_B5_CompletionTime(shard.gameTick() + forum.secondsLeft * 1s / 1ms);
    useBuildTeam(shard, *slot, building->buildingID);
}
