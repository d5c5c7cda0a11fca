#pragma once

#include "client/tests/LocalGame.h"

#include <gtest/gtest.h>

/// A new world with one player, who has seen his city.
struct OnePlayer : testing::Test {
    FakeClock clock;
    World world{DateTime::fromText("2030-01-01T00:00:00Z").value()};
    LocalPlayer anna{world, clock, "Anna"};
    Client& client = anna.client;

    void SetUp() override
    {
        world.tick();
        clock.now = 10'000;
        anna.update();
    }
    /// As the server has her.
    Citizen& citizen() { return *world.citizens.find(client.user.userID); }
};

/// She may study, and knows only those of the first researches that `isKnown` names.
struct OneScholar : OnePlayer {
    void teach(const std::function<bool(Researches)>& isKnown)
    {
        citizen().rank = client.user.rank = 50;
        std::erase_if(citizen().researches, [&](const ResearchItem& its) { return !isKnown(its.researchItem); });
        client.user.researches = citizen().researches;
        citizen().researchPoints = client.user.researchPoints = 5;
    }
};
