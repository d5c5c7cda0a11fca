#include "world/players/Quests.h"

#include "model/rules/QuestScript.h"

#include <algorithm>

namespace {

constexpr size_t kOpenQuestsPerBranch = 5;  // as many as the player's list shows at once

/// Quests that can't be completed: the city's watch hardly ever meets raiders, as they leave again at once.
constexpr Quest_Stage_Name kNeverOffered[] = {Quest_Stage_Name::Use_City_Watch_1};

std::vector<QuestProgress>& openQuestsIn(Citizen& citizen, Quest_Branches branch)
{
    auto* quests = &citizen.quests.branchMisc;
    if (branch == Quest_Branches::Build) quests = &citizen.quests.branchBuilding;
    if (branch == Quest_Branches::Combat) quests = &citizen.quests.branchCombat;
    return *quests ? **quests : quests->emplace();
}

std::optional<QuestProgress> findNext(Citizen& citizen, Quest_Branches branch, DateTime now)
{
    std::vector<Quest_Stage_Name> openQuests;
    for (const QuestProgress& quest : openQuestsIn(citizen, branch)) openQuests.push_back(quest.stageName);
    std::vector<Quest_Stage_Name> closedQuests = citizen.completedQuests;
    closedQuests.insert(closedQuests.end(), std::begin(kNeverOffered), std::end(kNeverOffered));
    for (const QuestItem& quest : getQuestBranch(branch))
        if (quest.isMarker()) closedQuests.push_back(quest.stageName);
    const QuestItem* quest = getNextQuestItem(branch, openQuests, closedQuests);
    if (!quest) return {};
    return QuestProgress{.stageName = quest->stageName, .startDate = now};
}

/// Counts the player's cities in provinces of this level; 0 = in all.
int countCities(const World& world, const Citizen& citizen, int provinceLevel)
{
    return int(std::ranges::count_if(citizen.cityData, [&](const PlayerCityData& city) {
        return city.thisShardID > 0 &&
               (provinceLevel == 0 || world.map.getProvinceLevel(int32_t(city.thisShardID)) == provinceLevel);
    }));
}

}

void refreshQuests(const World& world, Citizen& citizen)
{
    for (const Quest_Branches branch : {Quest_Branches::Build, Quest_Branches::Combat, Quest_Branches::Misc}) {
        std::vector<QuestProgress>& openQuests = openQuestsIn(citizen, branch);
        while (openQuests.size() < kOpenQuestsPerBranch) {
            const auto next = findNext(citizen, branch, world.now());
            if (!next) break;
            openQuests.push_back(*next);
        }
        for (QuestProgress& progress : openQuests) {
            const QuestItem* quest = getQuestItemData(progress.stageName);
            const bool countsCities = quest && (quest->questType == Quest_Type::Own_Num_Cities ||
                                                quest->questType == Quest_Type::Own_City_In_Province);
            if (countsCities) progress.data = countCities(world, citizen, quest->itemType);
        }
    }
}

void completeQuest(Citizen& citizen, Quest_Stage_Name stageName, DateTime now)
{
    const QuestItem* quest = getQuestItemData(stageName);
    if (!quest) return;
    citizen.completedQuests.push_back(stageName);
    std::vector<QuestProgress>& openQuests = openQuestsIn(citizen, quest->branch);
    const auto completed = std::ranges::find(openQuests, stageName, &QuestProgress::stageName);
    if (completed == openQuests.end()) return;
    const auto index = completed - openQuests.begin();
    openQuests.erase(completed);
    if (const auto next = findNext(citizen, quest->branch, now)) openQuests.insert(openQuests.begin() + index, *next);
}
