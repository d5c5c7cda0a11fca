#pragma once

#include "world/tests/Empire.h"

/// Anna and Bruno, neighbours in a new city, with the empire around it.
struct TwoPlayers : testing::Test {
    World world{std::make_unique<Database>(), loadEmpire(), DateTime::fromText("2030-01-01T00:00:00Z").value()};
    Visitor anna{world}, bruno{world};
    int64_t shardID = 0;

    void SetUp() override
    {
        ASSERT_GT(world.map.mapData.size(), 0u) << "the build packs the empire's map";
        for (const auto& [visitor, name] : {std::pair(&anna, "Anna"), {&bruno, "Bruno"}}) {
            const Citizen& citizen = world.addPlayer(name);
            visitor->userID = citizen.userID;
            visitor->sessionID = world.openSession(citizen.userID);
        }
        shardID = world.cityID();
    }
    Citizen& citizen(const Visitor& visitor) { return *world.citizens.find(visitor.userID); }
    Shard& city() { return world.city(shardID)->shard; }
    Building building(const Visitor& owner, buildingTypes type)
    {
        for (const Building& building : city().getPlayerBuildings(city().findPlayer(owner.userID)))
            if (building.Type() == type) return *city().getBuildingPtr(building.buildingID);
        ADD_FAILURE() << "no " << nameOf(type);
        return *city().getBuildingPtr(1);
    }
    void pass(int ticks)
    {
        while (ticks-- > 0) world.tick();
    }

    Legion& legionOf(const Visitor& owner) { return citizen(owner).legions.front(); }
    void standBefore(const Visitor& owner, int64_t place, bool hostile)
    {
        Legion& legion = legionOf(owner);
        legion.currentShard = legion.currentShardEntityID = -1;
        legion.startShard = legion.destShard = place;
        legion.arrivalTime = world.now();
        legion.hostile = hostile;
    }

    static void teach(Citizen& citizen, Researches research, int level)
    {
        const auto known = std::ranges::find(citizen.researches, research, &ResearchItem::researchItem);
        ResearchItem& entry = known != citizen.researches.end() ? *known : citizen.researches.emplace_back();
        entry.researchItem = research;
        entry.level = level;
    }
    static void teachForts(Citizen& citizen)
    {
        for (const Researches research :
             {Researches::City_Fortifications, Researches::Legion_Fortifications, Researches::Fortification_Walls,
              Researches::Fortification_Towers, Researches::Troop_Rabble, Researches::Troop_Legionary})
            teach(citizen, research, 5);
    }
};
