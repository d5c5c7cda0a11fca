#pragma once

#include "model/rules/QuestEnums.h"

#include <span>
#include <vector>

struct QuestPrizeItem {
    Quest_Prize_Type prizeType = Quest_Prize_Type::None;
    int prizeItem = 0;  // a card or a commodity; some commodities stand for points
    int prizeAmount = 0;
};

/// The task of a quest and its prizes, as listed in assets/rules/quests.tsv.
struct QuestItem {
    bool active = false;  // inactive quests can be looked up, but are never offered
    Quest_Branches branch = Quest_Branches::none;
    Quest_Stage_Name stageName{};
    Quest_Type questType{};
    int itemType = 0;  // the building type, commodity, research, level … that the task refers to; 0 = any
    int itemData = 0;  // the number, level or rank to reach
    std::vector<QuestPrizeItem> prizes;

    /// The counter that measures the progress, see Statistics; -1 if the player's state determines it.
    int getRequiredStat() const;
    /// Returns whether the player's cities are counted, and not what the player does.
    bool countsCities() const
    {
        return questType == Quest_Type::Own_Num_Cities || questType == Quest_Type::Own_City_In_Province;
    }
    /// The number of buildings that have to reach the target level; 0 for tasks that aren't about building levels.
    int numNeededBuildings() const;
    /// What the progress has to reach: that number of buildings, or `itemData`.
    int target() const;
    /// The first and the last quest of a branch have no task.
    bool isMarker() const { return questType == Quest_Type::Init || questType == Quest_Type::End; }
};

inline constexpr Quest_Branches kQuestBranches[] = {Quest_Branches::Build, Quest_Branches::Combat,
                                                    Quest_Branches::Misc};

/// Returns the player's open quests of a branch, from Player::quests. There may be no list yet.
template <class Quests> auto& openQuestsOf(Quests& quests, Quest_Branches branch)
{
    if (branch == Quest_Branches::Build) return quests.branchBuilding;
    return branch == Quest_Branches::Combat ? quests.branchCombat : quests.branchMisc;
}

/// Returns all quests of a branch in their order.
std::span<const QuestItem> getQuestBranch(Quest_Branches branch);
/// Returns nullptr for a name that is no quest.
const QuestItem* getQuestItemData(Quest_Stage_Name stageName);
/// Returns the quest to offer in addition to the open ones: the first with a different task, or else the first that is
/// left. Returns nullptr when the branch is finished.
const QuestItem* getNextQuestItem(Quest_Branches branch, std::span<const Quest_Stage_Name> open,
                                  std::span<const Quest_Stage_Name> completed);
/// Returns whether only the server can measure the progress, because events during the player's absence count, too.
bool isCountedByServer(Quest_Type type);
