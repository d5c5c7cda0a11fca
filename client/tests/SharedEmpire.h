#pragma once

#include "base/Resources.h"
#include "client/tests/LocalGame.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/Buildings.h"
#include "world/storage/Database.h"
#include "world/tests/Empire.h"

#include <gtest/gtest.h>

#include <thread>

/// A player with a client, in a world with its complete map.
struct EmpirePlayer : LocalClient {
    EmpirePlayer(World& world, const Clock& clock, const Resources& resources, const std::string& name)
        : LocalClient(world, clock, {.resources = &resources})
    {
        provideScenes(client, {SceneKind::Shard, SceneKind::Empire});
        client.empireFiles.arrived = [this, take = client.empireFiles.arrived](const auto& status, const auto& news) {
            take(status, news);
            ++filesRead;
        };
        EXPECT_TRUE(world.admit(name, "secret"));
        world.tick();
        logIn(name);
        enter();
    }

    int filesRead = 0;
};

/// Two players, each with a client, in a world with its complete map.
struct SharedEmpire : testing::Test {
    const Resources& resources = Resources::ofProgram();
    FakeClock clock;
    World world{std::make_unique<Database>(), loadEmpire(), kStart};
    EmpirePlayer anna{world, clock, resources, "Anna"};
    EmpirePlayer bruno{world, clock, resources, "Bruno"};

    /// Gives Anna collectors. They need a compound, so all her buildings but the forum become one.
    void giveCollectors(int count)
    {
        for (Building building : world.firstCity().getUserBuildings(anna.client.user.userID))
            if (!isForum(building.Type())) building.set_Type(buildingTypes::ExplorersCamp);
        anna.citizen().explorerHomes = anna.client.user.explorerHomes =
            std::vector<int64_t>(count, world.firstShardID());
    }

    void tick(DateTime::Duration time = World::kCycle)
    {
        for (; time > 0s; time -= World::kCycle) passCycle(world, clock, anna, bruno);
    }
    /// Lets time pass until both clients have read new files. Another thread reads them.
    void readNews()
    {
        // The client ignores older files after a change of its own, so the first two may not count.
        const int numFilesWanted[] = {anna.filesRead + 3, bruno.filesRead + 3};
        for (int i = 0; i < 60 && (anna.filesRead < numFilesWanted[0] || bruno.filesRead < numFilesWanted[1]); ++i) {
            tick();
            std::this_thread::sleep_for(10ms);
        }
        EXPECT_TRUE(anna.filesRead >= numFilesWanted[0] && bruno.filesRead >= numFilesWanted[1]);
    }
};
