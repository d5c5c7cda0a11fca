#pragma once

#include "base/Record.h"
#include "client/player/PlayerQuests.h"
#include "model/rules/QuestObstacle.h"
#include "ui/ways/Store.h"

class Client;

// How quests and their prizes are shown.

// clang-format off

/// A prize of a quest. `tier`: rarity of a card, from 1 to 8; 0 = goods.
RECORD(PrizeCell, Record, (std::string, sprite), (std::string, count), (int32_t, tier), (bool, playsItself))

/// A quest as QuestLine.qml shows it.
RECORD(QuestLineRow, Record,
    (int64_t, id),  // Quest_Stage_Name
    (std::string, sprite),
    (std::string, title),
    (std::string, description),
    (std::string, obstacle),  // what the player has to do first; may be empty
    (std::string, progress),  // "3/12"
    (double, fill),           // the progress as a share from 0 to 1
    (bool, isDone),           // the prize can be claimed
    (bool, isSent),           // the prize has been claimed, and the answer is awaited
    (bool, isFolded),
    (std::string, buttonText),
    (std::string, hint),  // of the prizes
    (std::vector<PrizeCell>, prizes))

// clang-format on

std::vector<QuestLineRow> questLineRows(const Client& client, const std::vector<ClientQuestState>& quests);
/// Returns what prevents the player from completing the quest, if anything.
QuestObstacle obstacleOf(const Client& client, const QuestItem& quest);
/// Returns the popup with the quest's prizes. `justShowRewards`: the player only looks at them.
ui::Reward rewardOf(const QuestItem& quest, bool justShowRewards);
