#pragma once

#include "model/rules/Player.h"
#include "model/rules/QuestScript.h"

/// What prevents a player from finishing a quest; quests are offered in a fixed order, whether the player can do them
/// or not. Only the first obstacle is set.
struct QuestObstacle {
    bool isBeyondIsland = false;  // the newcomers' island offers no opportunity for it
    int highestRank = 0;          // the quest asks for more, but this is the limit in the homeland
    int rank = 0;                 // required rank that the player hasn't reached
    Researches research = Researches::NONE;
};

QuestObstacle findObstacle(const Player& player, const QuestItem& quest, int64_t cityShardID);
