#pragma once

#include "model/rules/Player.h"
#include "model/rules/Statistics.h"

#include <set>

enum class CardEffectType : int32_t;
struct CardDefinitionData;
struct DoBattle_ReturnData;

// These count an action of the player for the open quests. Client and server count alike: each deed lists what it
// counts for in `updateStatistics`, see model/actions/Deed.h.

/// `member` is the commodity, hut level or card within the group.
void countInGroup(Player& player, Statistics group, int member, int amount = 1);
/// For statistics that aren't divided into members.
inline void countAmount(Player& player, Statistics statistic, int amount)
{
    countInGroup(player, statistic, /*member=*/0, amount);
}
inline void count(Player& player, Statistics statistic) { countAmount(player, statistic, 1); }

/// Quests can ask for a card by its effect, or by the category that the table of cards names.
std::set<CardEffectType> kindsForQuests(const CardDefinitionData& card);
/// Counts a victory over barbarians and the tactical powers used in any battle.
void countBattle(Player& player, const DoBattle_ReturnData& battle);
