#pragma once

#include "model/rules/Player.h"
#include "model/rules/Statistics.h"

struct DoBattle_ReturnData;

/// Something that a player has done counts for his open quests. `member` is the commodity, barbarian or card of a
/// group. Both sides count alike: a deed says what it counts for in `counts`, see model/actions/Deed.h.
void count(Player& player, Statistics group, int member = 0, int amount = 1);

/// A battle against barbarians, and the powers that he used in any.
void countBattle(Player& player, const DoBattle_ReturnData& battle);
/// For which level of huts a beaten one counts: huts grow with the player, and a quest for small ones has to end.
int barbHutStatTrackingItem(const Player& player, int hutLevel);
