#pragma once

#include "model/actions/LegionOrders.h"
#include "model/city/PlayerInSlot.h"
#include "model/records/LegionCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchQueue.h"
#include "world/tests/Empire.h"
#include "world/war/Battles.h"

/// Gives a player the researches for forts with walls, towers and two kinds of troops.
inline void grantForts(Player& player, int level)
{
    for (const Researches research :
         {Researches::City_Fortifications, Researches::Legion_Fortifications, Researches::Fortification_Walls,
          Researches::Fortification_Towers, Researches::Troop_Rabble, Researches::Troop_Legionary})
        grantResearch(player, research, level);
}

/// Anna and Bruno, neighbours in a new city, with the empire around it.
struct TwoPlayers : testing::Test {
    World world{std::make_unique<Database>(), loadEmpire(), kStart};
    Visitor anna{world};
    Visitor bruno{world};
    int64_t shardID = 0;  // of the city

    void SetUp() override
    {
        ASSERT_TRUE(world.hasMap()) << "the build packs the empire's map";
        anna.join("Anna");
        bruno.join("Bruno");
        shardID = world.firstShardID();
    }
    Shard& city() { return world.city(shardID)->shard; }
    /// Returns the player's slot in the city, with the goods.
    ShardResources slotOf(const Visitor& owner) { return *city().getUserShardResources(owner.userID); }
    Building building(const Visitor& owner, buildingTypes type)
    {
        for (const Building& building : city().getUserBuildings(owner.userID))
            if (building.Type() == type) return building;
        ADD_FAILURE() << "no " << nameOf(type);
        return *city().getBuildingPtr(1);
    }

    Legion& legionOf(const Visitor& owner) { return owner.citizen().legions.front(); }
    /// Returns what stands for the player's legion on the map of the city or other place that it has entered.
    EPtr markerOf(const Visitor& owner)
    {
        return *findMarker(world.city(legionOf(owner).currentShard)->shard, legionOf(owner));
    }
    /// Moves the player's legion to a place of the empire map.
    void standBefore(const Visitor& owner, int64_t place, bool hostile)
    {
        Legion& legion = legionOf(owner);
        ::standBefore(legion, place, world.now());
        legion.hostile = hostile;
    }
    /// Returns the order with which the player's legion leaves the city or other place that it has entered.
    SetEntityUnitTargetParams orderToLeave(const Visitor& owner)
    {
        SetEntityUnitTargetParams order = LeaveCity::orderTo(legionOf(owner).currentShardEntityID);
        order.thisShardID = legionOf(owner).currentShard;
        return order;
    }
    /// Gives the town to Anna's city, and lets her legion enter it.
    void enterOwnTown(int64_t town)
    {
        world.places.at(town).ownerShardID = shardID;
        standBefore(anna, town, /*hostile=*/false);
        // In place of an ID, the target tells where the legion enters the town before which it stands.
        const auto entered = anna.call(
            MoveLegionParams{.legionID = legionOf(anna).legionID, .targetShardID = toInt(TownEntryPoint::outpost)});
        ASSERT_TRUE(entered.Success) << entered.ErrorCode;
    }
};
