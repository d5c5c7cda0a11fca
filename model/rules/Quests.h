#pragma once

#include "model/rules/Player.h"
#include "model/rules/Statistics.h"

struct DoBattle_ReturnData;

/// Counts an action of the player for the open quests. `member` is the commodity, hut level or card within a group.
/// Client and server count alike: each deed lists what it counts for in `updateStatistics`, see model/actions/Deed.h.
void count(Player& player, Statistics group, int member = 0, int amount = 1);
/// Counts several units at once for a statistic that isn't divided into members.
inline void countAmount(Player& player, Statistics statistic, int amount)
{
    count(player, statistic, /*member=*/0, amount);
}

/// Counts a victory over barbarians and the tactical powers used in any battle.
void countBattle(Player& player, const DoBattle_ReturnData& battle);
