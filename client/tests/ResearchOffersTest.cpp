/*
 * Checks what the player is told about researches: which ones are offered and why some can't
 * start, what still has to happen before one is of use, how the queue will proceed and what a
 * level brings. Offers, counts and plans are computed from client.user and client.research, so
 * many tests just change the player's record and ask again. Where the rules or the server have the
 * last word, the result is compared with client.check() or with the server's own calculation.
 */
#include "base/Find.h"
#include "client/Things.h"
#include "client/profile/ResearchOffers.h"
#include "client/profile/ResearchPlan.h"
#include "client/tests/OnePlayer.h"
#include "loc/Markup.h"
#include "loc/ResearchTexts.h"
#include "loc/texts/General.h"
#include "loc/texts/ResearchDescriptions.h"
#include "model/actions/StartResearch.h"
#include "model/rules/PlaceOfType.h"
#include "model/rules/Relocation.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"

#include <gmock/gmock.h>

using enum Researches;

namespace {

struct ResearchOffersTest : OneScholar {
    void SetUp() override
    {
        OneScholar::SetUp();
        // Of the researches that a newcomer has completed, only this one is kept.
        prepareResearch([](Researches research) { return research == Coin_Cap; });
    }
};

// Writes each effect as [sprite|now|next]. No effect gives an empty text, which differs from [||],
// a single effect without content.
std::string textOf(const std::vector<ResearchEffect>& effects)
{
    std::string text;
    for (const auto& effect : effects) text += "[" + effect.sprite + "|" + effect.now + "|" + effect.next + "]";
    return text;
}

/// An offer gives a reason if the rules refuse to start the research, and only then.
TEST_F(ResearchOffersTest, offersWhatCanBeStarted)
{
    int numOpen = 0;
    int numRankTooLow = 0;
    for (const auto type : allBetween(ResearchCategoryType::Resources, ResearchCategoryType::Gods)) {
        int numOpenInCategory = 0;
        for (const ResearchOffer& offer : researchOffers(client.user, client.research, type)) {
            const StartResearchParams request{.researchType = Researches(offer.id)};
            // The comparison goes both ways: a reason without a refusal fails as well as a refusal
            // without a reason.
            EXPECT_EQ(offer.reason.empty(), client.check<StartResearch>(request) == kAccepted) << offer.name;
            // Offers that wait for a higher rank are shown but not counted, so they are left out
            // of the sum that countOffers() has to match.
            if (offer.isRankTooLow) ++numRankTooLow;
            else ++numOpenInCategory;
        }
        EXPECT_EQ(countOffers(client.user, client.research, type).value_or(0), numOpenInCategory);
        numOpen += numOpenInCategory;
    }
    // Without these two checks the loops would also pass if no offers came at all.
    EXPECT_GT(numOpen, 40);
    EXPECT_GT(numRankTooLow, 3);

    // First the number of open researches is the limit, then the points: with 3 points no more
    // than 3 can start.
    client.user.researchPoints = numOpen + 1;
    EXPECT_EQ(countStartableResearches(client.user, client.research), numOpen);
    client.user.researchPoints = 3;
    EXPECT_EQ(countStartableResearches(client.user, client.research), 3);
    client.user.researchPoints = 0;
    EXPECT_EQ(countStartableResearches(client.user, client.research), 0);
    for (const ResearchOffer& offer : researchOffers(client.user, client.research, ResearchCategoryType::City))
        EXPECT_NE(offer.reason, "") << offer.name;
}

/// Politics can be researched in Italy, but the senate only opens farther out.
TEST_F(ResearchOffersTest, explainsWhenResearchBecomesUseful)
{
    // An empty text means useful at once, so a research missing from the list gets a text of its
    // own; otherwise it would pass for a useful one.
    const auto awaits = [&](ResearchCategoryType category, Researches research) {
        for (const ResearchOffer& offer : researchOffers(client.user, client.research, category))
            if (offer.id == toInt(research)) return offer.awaits;
        return std::string("not offered");
    };
    using enum ResearchCategoryType;
    client.user.rank = 110;
    ASSERT_FALSE(client.user.movedFromProtected);
    EXPECT_EQ(awaits(Gods, Senate_Politics), Loc::ResearchDescriptions::key_AwaitsInnerEmpire());
    client.user.movedFromProtected = true;
    EXPECT_EQ(awaits(Gods, Senate_Politics), "");
    EXPECT_EQ(awaits(Army, CityAttack_CaptureBuilding), Loc::ResearchDescriptions::key_AwaitsOuterEmpire());
    EXPECT_EQ(awaits(Army, CityAttack_Pillaging), "");
    EXPECT_EQ(awaits(Production, Water_Production), "");
    EXPECT_EQ(awaits(Production, Furs_Production), Loc::ResearchDescriptions::key_AwaitsTown());
    const int64_t town = placeOfType(ShardType::RESOURCE_Furs, {1, 1});
    client.things.places.at(town).ownerShardID = client.user.cityData[0].thisShardID;
    EXPECT_EQ(awaits(Production, Furs_Production), "");

    client.user.rank = 600;
    EXPECT_EQ(awaits(Army, CityAttack_Capture), Loc::ResearchDescriptions::key_AwaitsOuterEmpire());
    client.user.cityData[0].allowedProvinceLevel = kOuterEmpire;
    EXPECT_EQ(awaits(Army, CityAttack_Capture), "") << "a legion from the inner empire can occupy a place, too";
    // The hint concerns the next level: with 9 the tenth house is still useful here, with 10 the
    // eleventh isn't.
    for (const int houses : {9, 10}) {  // only Rome has room for more than ten houses
        grantResearch(client.user, Maximum_Houses, houses);
        EXPECT_EQ(awaits(City, Maximum_Houses), houses < 10 ? "" : Loc::ResearchDescriptions::key_AwaitsRome());
    }
    client.user.rank = 110;

    client.user.cityData[0].thisShardID = placeOfType(ShardType::PLAYER_LEVEL_0_FEEDIN, {1, 1});
    for (const int level : {1, 2}) {  // level 3 allows a third timber yard, but not on the island
        grantResearch(client.user, Wood_Production, level);
        const std::string expected = level < 2 ? "" : Loc::ResearchDescriptions::key_AwaitsItaly();
        EXPECT_EQ(awaits(Production, Wood_Production), expected) << level;
    }
    // Wood still has level 2 from the loop above, so it alone must wait for Italy. The equality
    // also finds other offers that carry the hint by mistake.
    for (const ResearchCategoryType category : {Resources, Services, Production, Army, City})
        for (const ResearchOffer& offer : researchOffers(client.user, client.research, category))
            EXPECT_EQ(offer.awaits == Loc::ResearchDescriptions::key_AwaitsItaly(), offer.id == toInt(Wood_Production))
                << offer.name;
}

/// A category that only needs a higher rank isn't completed.
TEST_F(ResearchOffersTest, categoriesEndWithTheirLastResearch)
{
    client.user.rank = 1;
    EXPECT_GT(rankOfNextResearch(client.research, ResearchCategoryType::Gods).value_or(0), 1);
    // The card adds a place to the queue, which is empty so far; the plan must show it as long as
    // something is left to research.
    client.user.accountCards.push_back(
        {.cardType = Cards::Research_Queue_Level_1, .endTime = client.serverClock.getCurrentSystemTime() + 1h});
    EXPECT_FALSE(planResearch(client.user, client.research).queue.empty()) << "a free place is shown";
    learnEverything(client.user);
    EXPECT_TRUE(isAllResearched(client.research));
    EXPECT_TRUE(planResearch(client.user, client.research).queue.empty()) << "no free place is shown";
}

/// A research that has just been completed can't be cancelled, and the player is told so.
TEST_F(ResearchOffersTest, completedResearchCantBeCancelled)
{
    const StartResearchParams study{.researchType = Fish_Warehouse_storage};
    ASSERT_TRUE(client.act<StartResearch>(study));
    anna.update();
    // Read after the update, when the research has been paid, so that equal points below mean that
    // nothing was refunded.
    const int points = citizen().researchPoints;
    const size_t reports = world.reports.listAfter(citizen().userID, 0).size();
    ::tick(world, 30s);  // until the research is complete
    // Time has passed for the world alone, so the client still takes the research for running and
    // sends the request. The callback must not run, as the server refuses.
    client.research.cancelResearch(PlayerResearch::kRunningResearch, Fish_Warehouse_storage, anna.panel,
                                   [] { FAIL(); });
    anna.update();
    EXPECT_THAT(anna.errors, testing::ElementsAre(ErrorCodes::ERROR_CODE_RESEARCH_QUEUE__MISMATCHED_QUEUES));
    EXPECT_EQ(citizen().researchPoints, points);
    EXPECT_EQ(getResearchLevel(citizen().researches, Fish_Warehouse_storage), 1);
    EXPECT_EQ(world.reports.listAfter(citizen().userID, 0).size(), reports + 1);
}

TEST_F(ResearchOffersTest, queuedResearchesFollowEachOther)
{
    client.user.currentResearch = Coin_Cap;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    client.user.researchEndTime = now + 30s;
    const ResearchQueueItem waiting{.researchItem = Coin_Cap, .queueID = 7};
    client.user.researchQueue = {waiting, waiting};
    // The level completed so far. The running research leads to the next one, and each waiting one
    // to one more: from level 1 they would reach 2, 3 and 4.
    const int level = client.research.getResearchLevel(Coin_Cap);

    const ResearchPlan plan = planResearch(client.user, client.research);
    EXPECT_EQ(plan.running.end, now + 35s);  // the client waits five seconds longer than the server
    EXPECT_EQ(plan.running.level, level + 1);
    ASSERT_EQ(plan.queue.size(), 2u);
    EXPECT_EQ(plan.queue[0].numeral, "II") << "the running research is number I";
    EXPECT_EQ(plan.queue[0].level, level + 2);
    EXPECT_EQ(plan.queue[1].level, level + 3);
    EXPECT_EQ(plan.queue[0].start, plan.running.end);
    EXPECT_EQ(plan.queue[1].start, plan.queue[0].end);
    // The last entry takes longer than the one before, although both name the same research, so
    // each duration has to be computed for its own place in the queue.
    EXPECT_GT(plan.queue[1].seconds, plan.queue[0].seconds);
    EXPECT_TRUE(plan.queue[1].isLast);
}

/// A card only shortens the researches that begin before it ends.
TEST_F(ResearchOffersTest, theQueueIsAsFastAsTheServer)
{
    const DateTime now = world.now();
    for (Player* player : bothRecords(citizen(), client)) {
        player->numCompletedResearches = 1000;  // then a research takes hours
        const auto play = [&](Cards card, std::chrono::minutes time) {
            player->accountCards.push_back({.cardType = card, .startTime = now, .endTime = now + time});
        };
        // One card makes room for the two researches that wait. The other speeds up just those
        // that begin within ten minutes: the first, but not the ones that follow hours later.
        play(Cards::Research_Queue_Level_1, 24h);
        play(Cards::Research_Speed_Boost_Level_5, 10min);
    }
    for (const Researches research : {Wood_Warehouse_storage, Water_Warehouse_storage, Fish_Warehouse_storage}) {
        const StartResearchParams study{.researchType = research};
        ASSERT_TRUE(client.act<StartResearch>(study));
        anna.update();
    }
    const ResearchPlan plan = planResearch(client.user, client.research);
    // endResearches() changes the record it gets, so it works on a copy. A week is long enough for
    // all three to end, and the server's times can then be compared with the client's plan.
    Citizen later = citizen();
    const std::vector<EndedResearch> ended = endResearches(later, now + 7 * 24h);
    ASSERT_EQ(ended.size(), 3u);
    ASSERT_GE(plan.queue.size(), 2u);
    // ended[0] is the running research, so queue[i] belongs to ended[i + 1]. A minute of tolerance
    // covers the five seconds that the client adds.
    EXPECT_NEAR(double((plan.running.end - ended[0].end) / 1s), 0, 60);
    for (size_t i = 0; i < 2; ++i) EXPECT_NEAR(double((plan.queue[i].end - ended[i + 1].end) / 1s), 0, 60) << i;
}

TEST(ResearchEffects, tellWhatALevelBrings)
{
    // The column next is the text for reaching the level after this one, present the text for this
    // level alone. A unit stands behind the last value shown: healing has it after 20.4 when both
    // values appear, but after 18.6 when that stands alone.
    const struct {
        Researches research;
        int level;
        std::string next;
        std::string present;
    } cases[] = {
        {Coin_Cap, 1, "[|600|800]", "[|600|]"},
        {Fish_Production, 3, "", ""},  // the value would only repeat the level
        {Troop_Captain, 3, "", ""},
        {TacticalPower_Deploy, 1, "[timer|5.0|6.0]", "[timer|5.0|]"},
        {TacticalPower_Heal, 2, "[IcnHealth|18.6|20.4 " + Loc::General::key_PerSec() + "]",
         "[IcnHealth|18.6 " + Loc::General::key_PerSec() + "|]"},
        {TacticalPower_ArrowVolley, 0, "", ""},
        {CityAttack_Pillaging, 2, "[||" + fill(Loc::General::key_CommodityGroup(), {"3"}) + "]", ""},
        {CityAttack_ImperialPointRaid, 1, "[|50%|60%]", "[|50%|]"},
        {CityAttack_CaptureBuilding, 1, "[|1|2 " + Loc::General::key_CaptureLevel() + "]",
         "[|1 " + Loc::General::key_CaptureLevel() + "|][|1 " + Loc::General::key_CaptureCap() + "|]"},
        {Senate_Politics, 0, "[||" + GetUnlockSenateGodResearchString(SenateGods::Ceres) + "]", "[||]"},  // no god yet
        {Senate_Politics, 2, "[||" + GetUnlockSenateGodResearchString(SenateGods::Vulcan) + "]",
         "[|" + GetUnlockSenateGodResearchString(SenateGods::Mercury) + "|]"},
        {Senate_Fanaticism, 1, "[|16|12 " + Loc::General::key_Hrs() + "]", "[|16 " + Loc::General::key_Hrs() + "|]"},
        {Fortification_Walls, 1, "[IcnHealth|50|55]", "[IcnHealth|50|]"},
        {Fortification_Ballista, 0, "", ""},
        {Commercial_Commission, 1, "[|2%|3%]", "[|2%|]"},  // one percent more than the level
    };
    for (const auto& [research, level, next, present] : cases) {
        EXPECT_EQ(textOf(nextEffects(research, level)), next) << nameOf(research) << level;
        EXPECT_EQ(textOf(presentEffects(research, level)), present) << nameOf(research) << level;
    }
}

}
