#pragma once

#include "model/city/BuildingPlacement.h"
#include "model/layer/Combat.h"
#include "model/rules/Buildings.h"
#include "model/rules/PlaceOfType.h"

constexpr int kFirstEpoch = 1;

/// An empty city on grass, by default in the homeland of the first world.
struct TestCity : Shard {
    explicit TestCity(ShardType type = ShardType::PLAYER_LEVEL_1_MAINLAND) : Shard(placeOfType(type))
    {
        updateID = 1000;
        for (const IPoint at : squareOf({1, 1}, ShardLayout::kLastTile)) tile(at).set_type(logicType::Grass);
        for (int id = 1; id < ShardLayout::kNumBuildings; ++id) getBuildingPtr(id)->set_Type(kFreeRecord);
    }

    /// Adds a working building of the player. The first 16 IDs are reserved for forums.
    Building place(buildingTypes type, IPoint tile, int id, PlayerID player = PlayerID(1))
    {
        return addBuilding(*this, id, type, tile, /*rank=*/1, player);
    }
    /// Gives a user a forum, and returns the slot that comes with it.
    ShardResources settle(int64_t userID, IPoint tile, int forumID, PlayerID player = PlayerID(1))
    {
        place(buildingTypes::Forum, tile, forumID, player);
        ShardResources slot = *getShardResourcePtr(forumID);
        slot.set_SR8_UserID(userID);
        return slot;
    }
    /// Adds a legion or barbarians at full strength. Legions are friends of the city.
    EPtr addArmy(int slot, entityType type, IPoint tile, PlayerID player)
    {
        EPtr army = *getEPtr(slot);
        army.clearEntity();
        army.set_E1_Type(type);
        army.set_E2_Player(player);
        army.set_E1_FortHealthPercent(100);
        army.set_E1_level(4);  // for a legion also the distance that others have to keep
        extendEntityScan(slot);
        moveLegionTo(*this, army, tile);
        return army;
    }
};
