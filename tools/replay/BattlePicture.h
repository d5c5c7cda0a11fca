#pragma once

#include "battle/Battle.h"

/// Writes the battle's current state as a PNG, seen from above. Returns false if the file can't be written.
bool drawBattle(battle::SBattles& battle, int mapID, const std::string& path);
