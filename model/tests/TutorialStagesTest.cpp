/*
 * Checks the rules of the tutorial as plain functions of a stage, mostly with tables of inputs and
 * expected answers. The first test follows the stages to their successors and sections, the second
 * counts prizes, and the third looks up which deeds a stage permits. No city or player is needed,
 * and no state passes from one check to another.
 */
#include "model/rules/TutorialStages.h"

#include <gtest/gtest.h>

using enum TutorialStates;

namespace {

TEST(TutorialStages, followOneAnother)
{
    // The last message of a section leads to `Completed`, not into another section. `Completed` is
    // its own successor, so stepping on from there changes nothing.
    const std::pair<TutorialStates, TutorialStates> successors[] = {
        {Fight_Init, Fight_Battle},
        {Fight_ShowCompleteMessage, Completed},
        {Build_Upgrade_House_To_Level_3, Build_Well_2},
        {Build_Well_2_Prize, Build_Upgrade_House_To_Level_4},
        {Build_Card_Complete_1, Build_ShowCompleteMessage},
        {Build_ShowCompleteMessage, Completed},
        {Explorer_Init, Explorer_ShowCompleteMessage},
        {NotActive, Completed},
        {Completed, Completed}};
    for (const auto& [state, successor] : successors) EXPECT_EQ(getNextStage(state), successor) << nameOf(state);
    EXPECT_EQ(getCurrentSection(Explorer_ShowCompleteMessage), TutorialSections::Explorer);
    EXPECT_EQ(getCurrentSection(Completed), TutorialSections::Unknown);
}

TEST(TutorialStages, claimedPrizesIncludeTheNextOne)
{
    EXPECT_EQ(getTotalTutorialNumPrizes(), 5);
    const struct {
        TutorialStates state;
        // Bit 1 stands for the fight with two prizes, bit 2 for building with three.
        // `Build_Well_2_Prize` with 3 gives 2 + 1 = 3, while `Build_Fish_Farm_1_Prize` with 2
        // counts no fight and gives 2.
        int startedSections;  // bits of TutorialSections
        int claimed;          // until the section is completed, its next prize is counted as well
    } cases[] = {{Fight_Battle_Prize, 1, 1},
                 {Fight_Battle_Hut_Prize, 1, 2},
                 {Build_Well_2_Prize, 3, 3},
                 {Build_Fish_Farm_1_Prize, 2, 2},
                 {Build_Upgrade_House_To_Level_5_Prize, 3, 5},
                 {Completed, 3, 5},
                 {Fight_Init, 1, 1}};
    for (const auto& [state, startedSections, claimed] : cases)
        EXPECT_EQ(calcNumRewardStagesClaimed(state, startedSections), claimed) << nameOf(state);

    EXPECT_EQ(countPrizesLeft(NotActive, 0), 5);
    EXPECT_EQ(countPrizesLeft(Completed, 2), 2) << "the prizes of the fight, which was left out";
    // Not simply the total minus the claimed prizes: for the same stage and sections the function
    // above counts 5 of 5, yet one is left here.
    EXPECT_EQ(countPrizesLeft(Build_Upgrade_House_To_Level_5_Prize, 3), 1) << "shown, but not claimed yet";
    EXPECT_EQ(countPrizesLeft(Build_Card_Complete_1, 3), 0);
}

TEST(TutorialStages, restrictDeedsByStage)
{
    using enum TutorialResponses;
    EXPECT_EQ(filterTutorialEvents(TutorialCalls::PlaceBuilding, Fight_Battle), Blocked);
    EXPECT_EQ(filterTutorialEvents(TutorialCalls::PlaceBuilding, Build_House), FurtherChecksNeeded);
    // The same call gets a third answer here, so callers have to tell `Open` from
    // `FurtherChecksNeeded`.
    EXPECT_EQ(filterTutorialEvents(TutorialCalls::PlaceBuilding, Explorer_Init), Open);
    EXPECT_EQ(filterTutorialEvents(TutorialCalls::BuildingsDelete, Explorer_Init), Blocked);
    EXPECT_EQ(filterTutorialEvents(TutorialCalls::RankUp, Fight_Battle), Open);
    EXPECT_EQ(tutorialCallOf("placebuilding"), TutorialCalls::PlaceBuilding);
    EXPECT_EQ(tutorialCallOf("manageroad"), TutorialCalls::MapChange);
    // A call that the tutorial doesn't know yields no value instead of a default.
    EXPECT_EQ(tutorialCallOf("getmail"), std::nullopt);
}

}
