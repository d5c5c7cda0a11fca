/*
 * Plays quests with one client against a server in the same process. The fixture gives both
 * records of the player equal means, open() replaces their quests with a single one, and a test
 * then fulfils or advances it through the client. What the client shows at once is checked before
 * anna.update(), the server's record after it. Where a refusal or a lost answer is needed, a test
 * changes one side alone or drops the replies.
 */
#include "client/tests/LegionAtCamp.h"
#include "client/tests/OnePlayer.h"
#include "model/actions/BuildingAction.h"
#include "model/actions/Warehouse.h"
#include "model/rules/ResearchOrder.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ScreensSeen.h"

#include <gmock/gmock.h>

using enum Quest_Stage_Name;

namespace {

struct QuestsTest : OnePlayer {
    void SetUp() override
    {
        OnePlayer::SetUp();
        client.game.PlayingShardID = world.firstShardID();
        setHomeCity(client, *shard);
        for (Player* player : bothRecords(citizen(), client)) {
            player->coinBase = 50'000;
            player->commandPointBase = 90;
            player->prestigeLevel = 1e9;
            player->rank = 30;
            player->researchPoints = 50;
        }
    }
    /// Opens only this quest in its branch.
    const QuestItem& open(Quest_Stage_Name stage)
    {
        const QuestItem& quest = *getQuestItemData(stage);
        const QuestProgress progress{.stageName = stage};
        for (Player* player : bothRecords(citizen(), client)) {
            // All branches are emptied first, in both records, so that no other quest counts. The
            // progress has just its stage set; its other fields keep their defaults.
            player->quests = {};
            openQuestsOf(player->quests, quest.branch) = {progress};
        }
        return quest;
    }
    // front() needs a quest in the branch, so open() has to come first, and the player must still
    // have a city.
    ClientQuestState state(const QuestItem& quest) { return client.quests.getQuestDisplayData(quest.branch).front(); }
    void build(buildingTypes type, IPoint tile)
    {
        client.act<PlaceBuilding>(placement(type, tile));
        anna.update();
    }
    static constexpr IPoint kWell{10, 10};  // tile of the first well
};

TEST_F(QuestsTest, arePaidOnceAndMakeRoomForNewOnes)
{
    const QuestItem& quest = open(Place_Well_3);
    EXPECT_FALSE(client.quests.advanceQuest(quest, anna.panel, {})) << "there are no wells yet";
    for (const int x : {10, 14, 18}) build(buildingTypes::Well, {x, 10});
    ASSERT_TRUE(state(quest).canAdvance);

    int paid = 0;
    // The second call is made before the first is answered. The callbacks share one counter, so a
    // prize reported twice would show as 2.
    EXPECT_TRUE(client.quests.advanceQuest(quest, anna.panel, [&](bool) { ++paid; }));
    client.quests.advanceQuest(quest, anna.panel, [&](bool) { ++paid; });
    anna.update();
    EXPECT_EQ(paid, 1);
    EXPECT_EQ(toJson(client.user.quests), toJson(citizen().quests));
    EXPECT_FALSE(findOpenQuest(client.user.quests, Place_Well_3));
    EXPECT_EQ(client.user.quests.branchBuilding->size(), 5u) << "the server fills the branch up to five open quests";
    // Command points also grow with time, and the two clocks may differ a little, so they are
    // compared with a tolerance, unlike the coins.
    EXPECT_NEAR(client.user.CommandPoints(), citizen().commandPoints(), 0.2);
    EXPECT_EQ(client.user.coinBase, citizen().coinBase);
}

TEST_F(QuestsTest, prizesAreLimitedByTheStores)
{
    build(buildingTypes::Well, kWell);
    const auto storeOf = [this](Shard& city) { return city.getUserShardResources(client.user.userID); };
    constexpr int kPrize = 60;  // units of wood
    constexpr int kRoom = 25;   // units
    const QuestItem& quest = open(Place_House_2);
    ASSERT_EQ(quest.prizes.front().prizeItem, toInt(Commodities::Wood));
    for (const int x : {14, 20}) build(buildingTypes::House, {x, 14});
    ASSERT_TRUE(state(quest).canAdvance);
    Shard& shown = *client.shards.playingShard();
    const double room = roomFor(shown, client.user, Commodities::Wood);
    // The limit is found as stock plus free room. Both sides are then set to 25 below it, so that
    // of 60 units of wood 25 fit and 35 are lost.
    const double fullStore = storeOf(shown)->getCommodity(Commodities::Wood) + room;
    for (Shard* city : {&shown, &world.firstCity()}) storeOf(*city)->setCommodity(Commodities::Wood, fullStore - kRoom);
    const auto losses = client.quests.lossesOf(quest);
    ASSERT_EQ(losses.size(), 1u);
    EXPECT_EQ(losses.front().amount, kPrize - kRoom);
    client.quests.advanceQuest(quest, anna.panel, {});
    anna.update();
    EXPECT_NEAR(storeOf(*client.shards.playingShard())->getCommodity(Commodities::Wood), fullStore, 0.001);
    EXPECT_NEAR(storeOf(world.firstCity())->getCommodity(Commodities::Wood), fullStore, 0.001);
}

TEST_F(QuestsTest, aFoldedQuestStaysFoldedAndTheGuideComesFirst)
{
    const QuestItem& quest = open(Rank_Up_15);
    client.quests.setQuestHiddenState(quest, true);
    EXPECT_TRUE(state(quest).hidden) << "at once";
    anna.update();
    EXPECT_TRUE(findOpenQuest(citizen().quests, Rank_Up_15)->hidden);
    // Just the server's record says that the guide is unfinished. The client sees nothing against
    // the call and sends it, so the refusal has to come from the server.
    citizen().tutorialState = TutorialStates::Fight_Battle;
    // Earlier errors would otherwise stand at the front of the list.
    anna.errors.clear();
    client.quests.advanceQuest(quest, anna.panel, {});
    anna.update();
    EXPECT_EQ(anna.errors.front(), ErrorCodes::ERROR_CODE_QUEST_ACTION__FTUE_NOT_COMPLETE);
}

TEST_F(QuestsTest, allRequiredResearchesExist)
{
    constexpr int kHighRank = 1000;
    constexpr int kMaxLevels = 30;
    Player scholar = citizen();
    // Each pass asks for the order again, since completed researches open others, and raises the
    // listed ones by a level. The high rank is passed instead of the scholar's own 30, which would
    // hold back later researches.
    for (int level = 0; level < kMaxLevels; ++level)
        for (const Researches research : getResearchOrder(kHighRank, scholar.researches))
            completeResearch(scholar, research);
    for (const Quest_Branches branch : kQuestBranches)
        for (const QuestItem& quest : getQuestBranch(branch))
            if (quest.active && quest.questType == Quest_Type::Research) {
                EXPECT_GE(getResearchLevel(scholar.researches, Researches(quest.itemType)), quest.itemData)
                    << nameOf(quest.stageName);
            }
}

TEST_F(QuestsTest, viewingAScreenShowsNoMessages)
{
    int messages = 0;
    client.showError = [&](ErrorCodes, const std::string&) { ++messages; };
    for (int i = 0; i < 2; ++i) {  // the second time before the answer
        client.quests.Quest_FlagScreenViewed(Statistics::STAT_ScreenViewed_Senate);
        clock.now += 5s;
    }
    anna.update();
    EXPECT_EQ(messages, 0);
    EXPECT_TRUE(citizen().stats.*screenFlag(Statistics::STAT_ScreenViewed_Senate));
}

TEST_F(QuestsTest, aDeedWithALostAnswerIsCounted)
{
    build(buildingTypes::Well, kWell);
    tick(200s);  // until the well is complete
    const QuestItem& quest = open(Building_Inactive_1);
    client.calls.repeatTime = 0s;  // the lost call isn't repeated
    anna.http.loseAnswers();
    const int well = client.shards.playingShard()->tile(kWell).building();
    // The server turns the well off, but its reply is lost, so the client can't count the deed
    // yet. Within the following fifty seconds it has to learn of the deed in another way than by
    // the reply.
    client.act<BuildingAction>({.buildingID = well, .action = BuildingActions::TurnOff});
    anna.update();
    anna.http.keepAnswers();
    EXPECT_FALSE(state(quest).canAdvance);
    tick(50s);
    EXPECT_TRUE(state(quest).canAdvance);
}

TEST_F(QuestsTest, playersWithoutACityHaveNoQuests)
{
    const QuestItem& quest = open(Rank_Up_15);
    // Shows that the list was filled before, so that its emptiness below comes from the lost city.
    ASSERT_FALSE(client.quests.getQuestDisplayData(quest.branch).empty());
    client.user.cityData.clear();  // the player has lost the only city
    EXPECT_TRUE(client.quests.getQuestDisplayData(quest.branch).empty());
    client.quests.Quest_FlagScreenViewed(Statistics::STAT_ScreenViewed_Senate);
    anna.update();
    EXPECT_THAT(anna.errors, testing::IsEmpty()) << "no call is sent, since the server would refuse it";
}

}
