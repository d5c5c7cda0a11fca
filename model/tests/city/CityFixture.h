#pragma once

#include "model/city/BuildingPlacement.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"

/// An empty city on grass, by default on the mainland of the first world.
struct TestCity : Shard {
    explicit TestCity(ShardType type = ShardType::PLAYER_LEVEL_1_MAINLAND)
        : Shard(ShardIdentifier::createIdentifier(1, 100, 200, type, ShardIdentifier::SYSTEM_TYPE_LIVE))
    {
        updateID = 1000;
        for (const IPoint at : squareOf({1, 1}, ShardLayout::kLastTile)) tile(at).set_type(logicType::Grass);
        for (int id = 1; id < ShardLayout::kNumBuildings; ++id) getBuildingPtr(id)->set_Type(kFreeRecord);
    }

    /// Adds a working building of the player. The first 16 IDs are reserved for forums.
    Building place(buildingTypes type, int x, int y, int id, PlayerID player = PlayerID{1})
    {
        Building building = *getBuildingPtr(id);
        initBuilding(building, type, {x, y}, /*rank=*/1, player);
        building.set_CountAsWorker(true);  // has a worker
        setBuildingLogic(*this, {x, y}, getBuildingSize(type), type, id);
        extendBuildingScan(id);
        return building;
    }
};
