#pragma once

#include "model/records/BattleCalls.h"
#include "model/rules/ErrorCodes.h"
#include "world/World.h"

// A player attacks somebody on a city's map, or another's legion before a place of the empire. He looks at the enemy
// first, then locks him, and fights on his own machine; the server fights the same battle again from his inputs and
// decides.

/// Beaten barbarians come back after a while, and stronger, to where they were: there is always somebody to fight.
void letBarbariansReturn(World& world, Citizen& citizen);

ErrorCodes preBattle(World& world, Citizen& citizen, const PreBattleParams& request, PreBattle_ReturnData& reply);
ErrorCodes lockBattle(World& world, Citizen& citizen, const LockBattleParams& request, LockBattle_ReturnData& reply);
ErrorCodes doBattle(World& world, Citizen& citizen, const DoBattleParams& request, DoBattle_ReturnData& reply);

/// Who locks another player and doesn't fight has lost, without a man.
DateTime nextLockEnd(const Citizen& citizen);
void endUnfoughtBattle(World& world, Citizen& citizen);
