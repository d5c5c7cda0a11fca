#pragma once

#include "battle/Battle.h"

constexpr int kTroopSlots = 1000;  // the IDs of all troops are below it

/// Writes the battle's current state as a PNG, seen from above. Returns false if the file can't be written.
bool drawBattle(battle::SBattles& battle, int mapID, const std::string& path);
