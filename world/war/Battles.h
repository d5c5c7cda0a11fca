#pragma once

#include "model/records/BattleCalls.h"
#include "model/rules/ErrorCodes.h"
#include "world/World.h"

// Battles on a city's map, or between legions before a place of the empire map. The player first looks at the enemy
// (preBattle), then locks it (lockBattle), and fights in the client. The server repeats the battle from the player's
// inputs, and its own result counts (doBattle).

/// Lets the barbarians return whose time has come, see `Citizen::beatenCamps`.
void letBarbariansReturn(World& world, Citizen& citizen);
/// Postpones their return after an absence of the server, so that players can still beat the other camps in time.
void postponeBarbariansReturn(World& world, const Absence& absence);
/// Forgets the armies that players have met in a camp, as new barbarians live there now. `buildingID` 0 means all camps
/// of the place.
void forgetCampArmies(World& world, int64_t shardID, int32_t buildingID = 0);

ErrorCodes preBattle(World& world, Citizen& citizen, const PreBattleParams& request, PreBattle_ReturnData& reply);
ErrorCodes lockBattle(World& world, Citizen& citizen, const LockBattleParams& request, LockBattle_ReturnData& reply);
/// The client has received lockBattle()'s answer. From now on the battle is lost if the player doesn't fight it.
void confirmBattle(Citizen& citizen, const ConfirmBattleParams& request);
/// For a client's request, another thread fights the battle. Throws NotReady until that is done.
ErrorCodes doBattle(World& world, Citizen& citizen, const DoBattleParams& request, DoBattle_ReturnData& reply);
/// Returns the request that tells how the locked battle was fought.
DoBattleParams resultOf(const LockBattle_ReturnData& locked, const battle::SBattles& battle);

/// A deadline that comes during a battle is postponed by this time, again and again until the battle is over.
constexpr auto kTimeToFinish = 1min;

/// Returns whether the legion has begun a battle that isn't over, or is locked by another player's battle.
bool isInBattle(const Citizen& owner, const Legion& legion, DateTime now);

/// Returns whether the player has begun a battle with a time limit. The guide's lessons have none.
bool hasTimedBattle(const Citizen& citizen);

/// Returns the time limit of the battle that the player has begun, DateTime::maximum() if there is none.
DateTime nextBattleEnd(const Citizen& citizen);
/// Ends the battle that the player has begun but not fought, if there is one. It is lost without casualties. A lesson
/// can be begun again, and a battle against barbarians that the client never received costs nothing.
void endUnfoughtBattle(World& world, Citizen& citizen);
/// Ends those battles on a city's map whose target has disappeared or can't be attacked any more. The attackers get the
/// price back.
void endBattlesWithoutTarget(World& world, int64_t cityShardID);

/// Extends the locks by an absence of the server, as the players couldn't fight.
void postponeBattles(World& world, const Absence& absence);
/// Locks the fighters again where their locks on the maps may have run out: after an absence of the server, and in a
/// faster world. Fighters on the map of a resting city are locked when the city awakes, by renewBattleLocksIn().
void renewBattleLocks(World& world);
void renewBattleLocksIn(World& world, int64_t cityShardID);
