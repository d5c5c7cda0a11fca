#pragma once

#include "client/tests/LocalGame.h"
#include "loc/tests/LoadTexts.h"

#include <gtest/gtest.h>

/// A new world, and what the machine of its player stores.
struct OneWorld {
    FakeClock clock;
    World world{kStart};
    MemoryCredentials credentials;
};

/// A player with a name, a password and a city, who hasn't logged in yet.
struct OneAccount : testing::Test, OneWorld, LocalClient {
    OneAccount() : LocalClient(world, clock, {.credentials = &credentials}) {}

    void SetUp() override { ASSERT_TRUE(world.admit("Anna", "secret")); }
    void tick() { ::tick(world, clock, *this); }
    void logInAndEnter()
    {
        world.tick();
        logIn("Anna");
        ASSERT_TRUE(enter());
        tick();  // the next update contains the forum
    }
};

/// A player whose client shows the home city.
struct OnePlayer : testing::Test, OneWorld {
    LocalPlayer anna{world, clock, "Anna"};
    Client& client = anna.client;
    Shard* shard = nullptr;  // the city as the client knows it

    void SetUp() override
    {
        loadTexts();
        passCycle(world, clock, anna);
        shard = client.shards.playingShard();
        ASSERT_TRUE(shard && shard->isHomeOf(client.user.userID));
    }
    void tick(DateTime::Duration time = World::kCycle) { ::tick(world, clock, anna, time); }
    /// The player's record on the server.
    Citizen& citizen() { return anna.citizen(); }
};

/// A player who can begin researches.
struct OneScholar : OnePlayer {
    /// Gives the player research points, and takes away the completed researches that aren't wanted.
    void prepareResearch(const std::function<bool(Researches)>& isWanted)
    {
        for (Player* player : bothRecords(citizen(), client)) {
            player->rank = 50;
            player->researchPoints = 5;
            std::erase_if(player->researches,
                          [&](const ResearchItem& research) { return !isWanted(research.researchItem); });
        }
    }
};
