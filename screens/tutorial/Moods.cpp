/*
 * Picks an expression by comparing a text with two lists of localized texts, the first for pleased
 * and the second for worried; a text in neither list gets calm. The whole wording has to match, so
 * a text that was altered after its key_ function returned it counts as calm.
 */
#include "screens/tutorial/Moods.h"

#include "loc/texts/FTUE.h"

#include <algorithm>

using namespace Loc::FTUE;

ui::Mood moodOf(const std::string& text)
{
    const auto isOneOf = [&text](std::initializer_list<std::string> texts) {
        return std::ranges::count(texts, text) > 0;
    };
    // The key_ functions run at every call, so the lists follow the wording of that moment.
    if (isOneOf({key_CongratulateOnFightPathCompletion(), key_CongratulateOnFightPathDespiteLosses(),
                 key_CongratulateOnBuildPathCompletion(), key_CongratulateOnExplorePathCompletion(),
                 key_CongratulateOnAdministratePathCompletion(), key_AfterConnectingWellAndShowingWater(),
                 key_BuildFishFarm(), key_NotifyHavingEnoughPrestigeForRankUp(),
                 key_LetsExitTheBarracksAndGetBackToFighting(), key_PlayAvailableCard()}))
        return ui::Mood::pleased;
    if (isOneOf({key_SelectYourLegion(), key_SelectYourLegionToRechargeYourArmy(), key_DestroyHutToStopMoreComingOut(),
                 key_BuildAWell(), key_BuildSecondWell(), key_PlaceRoad1(), key_PlaceRoad3(), key_FishFarmWood1(),
                 key_NotifyNeedOfFishForHouse(), key_NotifyNeedOfMoreWoodForForum(),
                 key_NotifyNeedOfWaterAndFishForHouse(), key_NotifyNeedOfWaterForHouse(),
                 key_NotifyNeedOfWorkersForFishFarm()}))
        return ui::Mood::worried;
    return ui::Mood::calm;
}
