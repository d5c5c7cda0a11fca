#pragma once

#include "model/rules/QuestEnums.h"

#include <span>
#include <vector>

struct QuestPrizeItem {
    Quest_Prize_Type prizeType = Quest_Prize_Type::None;
    int prizeItem = 0;  // a commodity, also one of those that stand for points, or a card
    int prizeAmount = 0;
};

/// What a player is asked to do, and what he gets for it. All of them stand in assets/rules/quests.tsv.
struct QuestItem {
    bool active = false;  // an inactive one can be looked up, but is never offered
    Quest_Branches branch = Quest_Branches::none;
    Quest_Stage_Name stageName{};
    Quest_Type questType{};
    int itemType = 0;  // what it is about: a building, commodity, research, level … by its type; 0 = any
    int itemData = 0;  // the goal
    std::vector<QuestPrizeItem> prizes;

    /// The counter that tells how far it has come, see Statistics; -1 where the player's state tells it.
    int getRequiredStat() const;
    /// How many buildings have to reach the goal; 0 for what isn't about the level of buildings.
    int countBuildings() const;
    /// The first and the last of a branch ask for nothing.
    bool isMarker() const { return questType == Quest_Type::Init || questType == Quest_Type::End; }
};

/// The whole branch, in its order.
std::span<const QuestItem> getQuestBranch(Quest_Branches branch);
/// None for a name that is no quest.
const QuestItem* getQuestItemData(Quest_Stage_Name stageName);
/// What to offer next beside the open ones: the first that is about something else, else the first at all. None when
/// the branch is through.
const QuestItem* getNextQuestItem(Quest_Branches branch, std::span<const Quest_Stage_Name> open,
                                  std::span<const Quest_Stage_Name> completed);
/// Its progress is known to the server alone: what happens while the player is away counts, too.
bool isCountedByServer(Quest_Type type);
