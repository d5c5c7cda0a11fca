/*
 * Checks the list of quests and the rules that lead a player through it. The first test walks
 * through the branches and makes sure that active quests have prizes and that research quests ask
 * for levels that exist. The others follow the life of a quest: getNextQuestItem chooses it from
 * what is open and completed, countInGroup and countBattle add to its progress, and findObstacle
 * tells what keeps the player from it. Quests are named by their stage, and getQuestItemData leads
 * from there to the entry.
 */
#include "base/Find.h"
#include "model/records/BattleCalls.h"
#include "model/rules/Cards.h"
#include "model/rules/PlaceOfType.h"
#include "model/rules/QuestObstacle.h"
#include "model/rules/QuestScript.h"
#include "model/rules/Quests.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/RuleTables.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using enum Quest_Stage_Name;

namespace {

TEST(QuestScript, everyQuestHasAValidTaskAndPrizes)
{
    // Comes first, so that a failure to load the rules ends the test with its own message and not
    // with many failed checks below.
    ASSERT_EQ(loadRules(), "");
    EXPECT_EQ(getQuestBranch(Quest_Branches::Build).size(), 134u);
    EXPECT_EQ(getQuestBranch(Quest_Branches::Combat).size(), 145u);
    EXPECT_EQ(getQuestBranch(Quest_Branches::Misc).size(), 125u);
    EXPECT_TRUE(getQuestBranch(Quest_Branches::none).empty());
    EXPECT_FALSE(getQuestItemData(Completed));
    for (const Quest_Branches branch : kQuestBranches)
        for (const QuestItem& quest : getQuestBranch(branch)) {
            SCOPED_TRACE(nameOf(quest.stageName));
            // Compares addresses: the look-up must lead to this very entry, not to a copy or to
            // another entry with the same stage.
            EXPECT_EQ(getQuestItemData(quest.stageName), &quest);
            if (quest.isMarker() || !quest.active) continue;
            EXPECT_FALSE(quest.prizes.empty());
            for (const QuestPrizeItem& prize : quest.prizes) {
                EXPECT_GT(prize.prizeAmount, 0);
                if (prize.prizeType == Quest_Prize_Type::Commodity) EXPECT_GT(prize.prizeItem, 0);
                else EXPECT_TRUE(getCardDefinition(Cards(prize.prizeItem)));
            }
            if (quest.questType == Quest_Type::Research) {
                // A quest for more levels than the research has could not be completed. A number
                // that is no research gives -1000 levels and so fails here as well.
                EXPECT_GE(getNumResearchLevels(Researches(quest.itemType)), quest.itemData);
            }
        }
}

TEST(QuestScript, theNextQuestHasADifferentTaskIfPossible)
{
    const struct {
        std::vector<Quest_Stage_Name> open;
        std::vector<Quest_Stage_Name> completed;
        Quest_Stage_Name next;
    } cases[] = {
        {{}, {}, Init_Building_Branch},
        {{}, {Init_Building_Branch}, Upgrade_Well_To_Level_4},
        {{Upgrade_Well_To_Level_4}, {Init_Building_Branch}, Upgrade_House_To_Level_6},
        {{Upgrade_House_To_Level_6, Place_Timber_Yard_1},
         {Init_Building_Branch, Upgrade_Well_To_Level_4},
         Upgrade_Timber_Yard_To_Level_3},
        // Next in the list is a quest for a second house. The open quest for a third house is the same task, so a quest
        // with a different task comes first.
        {{Place_House_3},
         {Init_Building_Branch, Upgrade_Well_To_Level_4, Upgrade_House_To_Level_6, Place_Timber_Yard_1,
          Upgrade_Timber_Yard_To_Level_3, Research_Maximum_Houses_2},
         Research_Taverna_Num_Place_1},
    };
    for (const auto& [open, completed, next] : cases) {
        const QuestItem* quest = getNextQuestItem(Quest_Branches::Build, open, completed);
        ASSERT_TRUE(quest);
        EXPECT_EQ(nameOf(quest->stageName), nameOf(next));
    }
    std::vector<Quest_Stage_Name> completed;
    for (const QuestItem& quest : getQuestBranch(Quest_Branches::Misc))
        if (quest.stageName != Rank_Up_200) completed.push_back(quest.stageName);
    const std::vector open{Rank_Up_100};  // only quests with the same task are left
    // When no other quest is left, having the same task as an open one no longer rules a quest
    // out. Null comes back once this one is completed too.
    EXPECT_EQ(getNextQuestItem(Quest_Branches::Misc, open, completed)->stageName, Rank_Up_200);
    completed.push_back(Rank_Up_200);
    EXPECT_FALSE(getNextQuestItem(Quest_Branches::Misc, open, completed));
}

TEST(QuestScript, deedsCountForSpecificAndGeneralQuests)
{
    Player player;
    player.quests.branchCombat.emplace();
    // The order of these stages is the order of the numbers that progress() returns.
    for (const auto stage : {Tax_Collected_Commodities_Wood_100, Tax_Collected_Commodities_Any_1500,
                             Destroy_Barb_Huts_2, Destroy_Level4_Barb_Huts_1, Destroy_Level5_Barb_Huts_1})
        player.quests.branchCombat->emplace_back().stageName = stage;
    const auto progress = [&] { return partOfEach(*player.quests.branchCombat, &QuestProgress::data); };
    countInGroup(player, Statistics::STAT_GROUP_TaxCollectedCommodities, toInt(Commodities::Wood), 40);
    // Wood counted for both tax quests, but fish counts for the general one alone: 40 + 7 = 47.
    countInGroup(player, Statistics::STAT_GROUP_TaxCollectedCommodities, toInt(Commodities::Fish), 7);
    EXPECT_THAT(progress(), ElementsAre(40, 47, 0, 0, 0));

    // Huts grow with the player, so a hut counts for the open quests about its own level and lower ones.
    const auto beatHut = [&](int level) {
        countBattle(player, {.attackerWins = true, .barbHutStatTrackingItem = level});
    };
    beatHut(3);
    EXPECT_THAT(progress(), ElementsAre(40, 47, 1, 0, 0));
    beatHut(4);
    EXPECT_THAT(progress(), ElementsAre(40, 47, 2, 1, 0));
    // Level 9 is above both 4 and 5, so three counters rise at once, from 2, 1, 0 to 3, 2, 1.
    beatHut(9);
    EXPECT_THAT(progress(), ElementsAre(40, 47, 3, 2, 1));
}

TEST(QuestScript, obstaclesOfQuestsAreFound)
{
    const int64_t island = placeOfType(ShardType::PLAYER_LEVEL_0_FEEDIN);
    const int64_t italy = placeOfType(ShardType::PLAYER_LEVEL_1_MAINLAND);
    const struct {
        Quest_Stage_Name stage;
        int playerRank;
        // The loop below grants this level to three researches at once; with 0 the player gets
        // none of them.
        int researchLevel;  // of the required research
        int64_t city;
        // The expected obstacle
        bool isBeyondIsland;  // the quest can't be completed on the island
        // 0 if the rank isn't the obstacle. One obstacle is reported at a time, the island first,
        // then the rank, then the research: Place_House_3 with level 2 reports rank 12 to a player
        // of rank 11, and the missing research once rank 12 is reached.
        int rank;
        // Stays NONE for a research quest whose own research is unfinished:
        // Research_TacticalPower_Heal_10 with level 3 has no obstacle at rank 73.
        Researches research;
    } cases[] = {
        {Place_House_3, 11, 2, italy, false, 12, Researches::NONE},
        {Place_House_3, 12, 2, italy, false, 0, Researches::Maximum_Houses},
        {Place_House_3, 12, 3, italy, false, 0, Researches::NONE},
        {Upgrade_4_House_To_Level_9, 12, 3, italy, false, 25, Researches::NONE},
        {Upgrade_Forum_To_Level_30, 1, 0, italy, false, 0, Researches::NONE},
        {Place_Shrine_1_1, 12, 0, italy, false, 0, Researches::Shrine_Num_Place},
        {Research_TacticalPower_Heal_10, 60, 3, italy, false, 73, Researches::NONE},
        {Research_TacticalPower_Heal_10, 73, 3, italy, false, 0, Researches::NONE},
        {Tactics_Rally_1, 50, 0, italy, false, 0, Researches::TacticalPower_Rally},
        {City_Forum_Vote_1, 15, 0, island, true, 0, Researches::NONE},
        {City_Forum_Vote_1, 19, 0, italy, false, 20, Researches::NONE},
        {Rank_Up_25, 12, 0, island, true, 0, Researches::NONE},
        {Rank_Up_15, 12, 0, island, false, 0, Researches::NONE},
        {Place_House_3, 11, 2, island, false, 12, Researches::NONE},
        {Place_House_4, 12, 3, island, true, 0, Researches::NONE},  // rank 25 is beyond the island's limit
        {Destroy_Level3_Barb_Huts_1, 12, 0, island, true, 0, Researches::NONE},
        {Screen_Viewed_Alliance, 12, 0, island, true, 0, Researches::NONE},
        {Migrated_From_Feedin, 12, 0, island, false, 0, Researches::NONE},
    };
    for (const auto& sample : cases) {
        SCOPED_TRACE(wordOf(sample.stage) + " at rank " + std::to_string(sample.playerRank));
        // A new player for every row, so that researches granted for one row don't carry over to
        // the next.
        Player player;
        player.rank = sample.playerRank;
        for (const Researches research :
             {Researches::Maximum_Houses, Researches::Shrine_Num_Place, Researches::TacticalPower_Heal})
            if (sample.researchLevel > 0) grantResearch(player, research, sample.researchLevel);
        const QuestObstacle obstacle = findObstacle(player, *getQuestItemData(sample.stage), sample.city);
        EXPECT_EQ(obstacle.isBeyondIsland, sample.isBeyondIsland);
        EXPECT_EQ(obstacle.rank, sample.rank);
        EXPECT_EQ(obstacle.research, sample.research);
    }
}

TEST(QuestScript, rankBeyondTheHomelandsLimitIsAnObstacleThere)
{
    for (const Quest_Stage_Name stage : {Rank_Up_200, Research_Troop_HeavyCavalry_1}) {
        const QuestItem& quest = *getQuestItemData(stage);
        Player player;
        player.cityData = {{.thisShardID = placeOfType(ShardType::PLAYER_LEVEL_1_MAINLAND)}};
        // Both quests need a rank that a player with this kind of city can't reach, and the result
        // names the limit, 100, rather than the rank that is needed.
        EXPECT_EQ(findObstacle(player, quest, player.cityData[0].thisShardID).highestRank, 100);
        player.cityData[0].thisShardID = placeOfType(ShardType::PLAYER_LEVEL_2_INNER);
        // The city's type is the one thing that changed, and it lifts the limit; 0 means that no
        // highest rank stands in the way.
        EXPECT_EQ(findObstacle(player, quest, player.cityData[0].thisShardID).highestRank, 0);
    }
}

}
