#pragma once

#include "base/Resources.h"
#include "client/tests/Stranger.h"
#include "loc/LocalizationManager.h"

#include <gtest/gtest.h>

/// A new world and a machine for its player.
struct OneWorld {
    FakeClock clock;
    World world{DateTime::fromText("2030-01-01T00:00:00Z").value()};
    MemorySettings settings;
    MemoryCredentials credentials;
};

/// A player with a name, a password and a city, who hasn't logged in yet.
struct OneAccount : testing::Test, OneWorld, Stranger {
    OneAccount() : Stranger(world, clock, {.credentials = &credentials}) {}

    void SetUp() override { ASSERT_TRUE(world.admit("Anna", "secret")); }
    void tick()
    {
        world.tick();
        clock.now += 12'000;
        frames();
    }
    void play()
    {
        world.tick();
        logIn("Anna");
        ASSERT_TRUE(enter());
        tick();  // until an update contains the forum
    }
    /// The player's record on the server.
    Citizen& citizen() { return *world.citizens.find(client.user.userID); }
};

/// A player who is logged in and sees the own city.
struct OnePlayer : testing::Test, OneWorld {
    LocalPlayer anna{world, clock, "Anna"};
    Client& client = anna.client;
    Shard* shard = nullptr;  // the client's image of the city

    void SetUp() override
    {
        LocalizationManager::loadLocalizations(Resources(Resources::defaultFolder()), settings);
        world.tick();
        clock.now = 10'000;
        anna.update();
        shard = client.shards.playingShard();
        ASSERT_TRUE(shard && shard->getUserShardResources(client.user.userID));
    }
    /// The player's record on the server.
    Citizen& citizen() { return *world.citizens.find(client.user.userID); }
};

/// A player with research points who only knows those of the first researches that `isKnown` names.
struct OneScholar : OnePlayer {
    void teach(const std::function<bool(Researches)>& isKnown)
    {
        citizen().rank = client.user.rank = 50;
        std::erase_if(citizen().researches,
                      [&](const ResearchItem& research) { return !isKnown(research.researchItem); });
        client.user.researches = citizen().researches;
        citizen().researchPoints = client.user.researchPoints = 5;
    }
};
