#pragma once

#include "base/Record.h"
#include "client/player/PlayerQuests.h"
#include "model/rules/QuestObstacle.h"
#include "ui/ways/Store.h"

class Client;

// How a quest is shown, in the list and when its prize is taken.

// clang-format off

RECORD(PrizeCell, Record, (std::string, sprite), (std::string, count), (int32_t, tier), (bool, playsItself))  // tier: of a card

RECORD(QuestLineRow, Record,
    (int64_t, id),  // its Quest_Stage_Name
    (std::string, sprite),
    (std::string, title),
    (std::string, description),
    (std::string, obstacle),
    (std::string, progress),
    (double, fill),
    (bool, done),
    (bool, folded),
    (std::string, deed),
    (std::string, hint),
    (std::vector<PrizeCell>, prizes))

// clang-format on

std::vector<QuestLineRow> questLineRows(const Client& client, const std::vector<ClientQuestState>& quests);
/// Why he can't finish it yet.
QuestObstacle obstacleOf(const Client& client, const QuestItem& quest);
/// `justShowRewards`: he looks at what it would give.
ui::Reward rewardOf(const QuestItem& quest, bool justShowRewards);
