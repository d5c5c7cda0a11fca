#pragma once

#include "battle/Battle.h"

/// Draws a battle from above as it stands, as a PNG. False when the file can't be written.
bool drawBattle(battle::SBattles& battle, int mapID, const std::string& path);
