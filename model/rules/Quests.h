#pragma once

#include "model/rules/Player.h"
#include "model/rules/Statistics.h"

/// Something that a player has done counts: towards his quests and in the books of the world. Each deed calls it once
/// it is granted. `member` is the commodity, barbarian or card of a group.
void count(Player& player, Statistics group, int member = 0, int amount = 1);
