#pragma once

#include "model/records/BattleCalls.h"
#include "model/rules/ErrorCodes.h"
#include "world/World.h"

// A player attacks somebody on a city's map, or another's legion before a place of the empire. He looks at the enemy
// first, then locks him, and fights on his own machine; the server fights the same battle again from his inputs and
// decides.

/// Beaten barbarians come back after a while, and stronger, to where they were: there is always somebody to fight.
void letBarbariansReturn(World& world, Citizen& citizen);
/// Others have moved into this camp, or into all of a place: nobody meets there any more whom he has left.
void forgetCamps(World& world, int64_t shardID, int32_t buildingID = 0);

ErrorCodes preBattle(World& world, Citizen& citizen, const PreBattleParams& request, PreBattle_ReturnData& reply);
ErrorCodes lockBattle(World& world, Citizen& citizen, const LockBattleParams& request, LockBattle_ReturnData& reply);
/// A player's own battle is judged beside the rules: until then NO_RESPONSE, and he is asked for it again.
enum class Judged { AtOnce, BesideTheRules };
ErrorCodes doBattle(World& world, Citizen& citizen, const DoBattleParams& request, DoBattle_ReturnData& reply,
                    Judged judged = Judged::AtOnce);

/// The player's legion has begun a battle that isn't over, or somebody else's battle holds it.
bool isInBattle(const Citizen& owner, const Legion& legion, DateTime now);

/// Who locks somebody and doesn't fight has lost, without a man.
DateTime nextLockEnd(const Citizen& citizen);
void endUnfoughtBattle(World& world, Citizen& citizen);

/// The world has stood still, and nobody could fight: those who had begun get as much time as they had.
void delayBattles(World& world, int64_t seconds);
/// Afterwards: whom battles hold is still held, though the maps have counted on.
void holdFightersAgain(World& world);
