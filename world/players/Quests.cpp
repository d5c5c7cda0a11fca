#include "world/players/Quests.h"

#include "base/Find.h"
#include "model/rules/Belongings.h"
#include "model/rules/QuestScript.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>

namespace {

constexpr size_t kOpenQuestsPerBranch = 5;  // as many as the player's list shows at once

/// This quest needs a battle between the city's watch and raiders, but raiders nearly always leave too soon.
constexpr Quest_Stage_Name kNeverOffered[] = {Quest_Stage_Name::Use_City_Watch_1};

std::vector<QuestProgress>& openQuestsIn(Citizen& citizen, Quest_Branches branch)
{
    return ensured(openQuestsOf(citizen.quests, branch));
}

std::optional<QuestProgress> findNext(Citizen& citizen, Quest_Branches branch, DateTime now)
{
    const auto open = partOfEach(openQuestsIn(citizen, branch), &QuestProgress::stageName);
    std::vector<Quest_Stage_Name> done = citizen.completedQuests;
    append(done, kNeverOffered);
    for (const QuestItem& quest : getQuestBranch(branch))
        if (quest.isMarker()) done.push_back(quest.stageName);  // the branch's first and last one have no task
    const QuestItem* quest = getNextQuestItem(branch, open, done);
    if (!quest) return {};
    return QuestProgress{.stageName = quest->stageName, .startDate = now};
}

/// Counts the player's cities in provinces of this level and beyond. A player who has moved on has lived there, too.
int countCities(const World& world, const Citizen& citizen, int provinceLevel)
{
    return int(std::ranges::count_if(foundedCities(citizen),
                                     [&](int64_t city) { return world.map.levelOf(city) >= provinceLevel; }));
}

}

void refreshQuests(const World& world, Citizen& citizen)
{
    for (const Quest_Branches branch : kQuestBranches) {
        auto& open = openQuestsIn(citizen, branch);
        while (open.size() < kOpenQuestsPerBranch) {
            const auto next = findNext(citizen, branch, world.now());
            if (!next) break;
            open.push_back(*next);
        }
        for (QuestProgress& progress : open)
            if (const QuestItem* quest = getQuestItemData(progress.stageName); quest && quest->countsCities())
                progress.data = countCities(world, citizen, /*provinceLevel=*/quest->itemType);
    }
}

void completeQuest(Citizen& citizen, Quest_Stage_Name stageName, DateTime now)
{
    const QuestItem* quest = getQuestItemData(stageName);
    if (!quest) return;
    citizen.completedQuests.push_back(stageName);
    auto& open = openQuestsIn(citizen, quest->branch);
    const int index = indexIn(open, stageName, &QuestProgress::stageName);
    if (index < 0) return;
    open.erase(open.begin() + index);
    if (const auto next = findNext(citizen, quest->branch, now)) open.insert(open.begin() + index, *next);
}
