#pragma once

#include "model/rules/Player.h"
#include "model/rules/QuestScript.h"

/// What keeps a player from finishing a quest: they are offered in their order, whatever he can do already. Only one
/// of the three is set, the first that he has to see to.
struct QuestObstacle {
    bool isBeyondIsland = false;  // there is nothing of the kind on the newcomers' island
    int rank = 0;                 // that he hasn't yet
    Researches research = Researches::NONE;
};

QuestObstacle findObstacle(const Player& player, const QuestItem& quest, int64_t cityID);
