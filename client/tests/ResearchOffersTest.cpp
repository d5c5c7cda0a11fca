#include "client/profile/ResearchOffers.h"
#include "client/tests/LocalGame.h"
#include "model/actions/StartResearch.h"

#include <gtest/gtest.h>

TEST(ResearchOffers, tellWhatCanBeStudiedNowAndWhyNot)
{
    FakeClock clock;
    World world{DateTime::fromText("2030-01-01T00:00:00Z").value()};
    LocalPlayer anna{world, clock, "Anna"};
    world.tick();
    clock.now = 10'000;
    anna.update();
    Client& client = anna.client;
    Citizen& citizen = *world.citizens.find(client.user.userID);
    citizen.rank = client.user.rank = 50;
    std::erase_if(citizen.researches, [](const ResearchItem& its) { return its.researchItem != Researches::Coin_Cap; });
    client.user.researches = citizen.researches;
    citizen.researchPoints = client.user.researchPoints = 5;
    const auto offers = [&] { return researchOffers(client.user, client.research, client.deeds); };

    const std::vector<ResearchOffer> before = offers();
    ASSERT_GT(before.size(), 1u);
    EXPECT_EQ(before[0].reason, "");
    StartResearchParams request;
    request.researchType = Researches(before[0].id);
    EXPECT_TRUE(client.act<StartResearch>(request));
    anna.update();
    EXPECT_EQ(client.user.currentResearch, request.researchType);
    for (const ResearchOffer& offer : offers()) EXPECT_NE(offer.reason, "") << offer.name;  // no place in the queue
}
