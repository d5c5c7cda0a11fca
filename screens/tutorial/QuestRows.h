#pragma once

#include "base/Record.h"
#include "client/player/PlayerQuests.h"
#include "model/rules/QuestObstacle.h"
#include "ui/ways/Store.h"

class Client;

// How quests and their prizes are shown.

// clang-format off

// tier: rarity of a card
RECORD(PrizeCell, Record, (std::string, sprite), (std::string, count), (int32_t, tier), (bool, playsItself))

RECORD(QuestLineRow, Record,
    (int64_t, id),  // Quest_Stage_Name
    (std::string, sprite),
    (std::string, title),
    (std::string, description),
    (std::string, obstacle),
    (std::string, progress),
    (double, fill),
    (bool, isDone),
    (bool, isFolded),
    (std::string, buttonText),
    (std::string, hint),
    (std::vector<PrizeCell>, prizes))

// clang-format on

std::vector<QuestLineRow> questLineRows(const Client& client, const std::vector<ClientQuestState>& quests);
/// Returns what prevents the player from completing the quest, if anything.
QuestObstacle obstacleOf(const Client& client, const QuestItem& quest);
/// Returns the popup with the quest's prizes. `justShowRewards`: the player only looks at them.
ui::Reward rewardOf(const QuestItem& quest, bool justShowRewards);
