#pragma once

#include "base/Record.h"
#include "client/player/PlayerQuests.h"
#include "ui/ways/Store.h"

// How a quest is shown, in the list and when its prize is taken.

// clang-format off

RECORD(PrizeCell, Record, (std::string, sprite), (std::string, count), (int32_t, tier), (bool, playsItself))  // tier: of a card

RECORD(QuestLineRow, Record,
    (int64_t, id),  // its Quest_Stage_Name
    (std::string, sprite),
    (std::string, title),
    (std::string, description),
    (std::string, progress),
    (double, fill),
    (bool, done),
    (bool, folded),
    (std::string, deed),
    (std::string, hint),
    (std::vector<PrizeCell>, prizes))

// clang-format on

std::vector<QuestLineRow> questLineRows(const std::vector<ClientQuestState>& quests);
/// `justShowRewards`: he looks at what it would give.
ui::Reward rewardOf(const QuestItem& quest, bool justShowRewards);
