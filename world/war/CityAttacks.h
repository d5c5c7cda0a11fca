#pragma once

#include "model/records/BattleCalls.h"
#include "model/records/BattleReport.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Reports.h"
#include "world/World.h"

// Attacks on another player's suburb. The attacker has an hour to fight what bars the way, and then the forum, whose
// defeat brings the chosen prize. As long as the attacker stays active, only the legion can strike; after a pause, only
// the city can.

ErrorCodes preAttackCity(World& world, Citizen& citizen, const PreAttackCityParams& request,
                         PreAttackCity_ReturnData& reply);
ErrorCodes attackCity(World& world, Citizen& citizen, const AttackCityParams& request, AttackCity_ReturnData& reply);

/// Returns until when nobody can attack the player in this city.
DateTime protectedUntil(const Citizen& citizen, int64_t cityShardID);
/// How long the attacker's turn lasts from the last strike on.
std::chrono::minutes durationOfTurn(const World& world);

/// Returns whether `legion` can't attack `target` now, because it is the other side's turn in an attack on the city.
/// `target` is nullptr for a building.
bool isOtherSidesTurn(const Shard& city, const Legion& legion, const Legion* target);
/// Returns whether the attack's time is over while its last battle is still fought. No other battle can begin then.
bool isCityAttackOver(const Shard& city, const Legion& attacker);
/// Lets the attacker's turn last for its full time again, from now on. A turn that has ended doesn't come back.
void extendTurnOfCityAttack(World& world, const Legion& attacker);
/// Lets the city strike first. Returns when the attacker's turn can begin: until `SR5_Under_Attack_Cooldown` of the
/// suburb.
DateTime leaveFirstTurnToCity(World& world, const Legion& attacker);
/// Begins the turn of an attacker who has left the first one to the city.
void beginTurnOfCityAttack(World& world, const Legion& attacker);
/// Called after a battle of a city attack. A victory over the forum brings the prize, a defeat ends the attack.
/// `buildingID` is -1 for a battle between legions.
void endBattleOfCityAttack(World& world, Citizen& attacker, Legion& legion, Citizen& target, int32_t buildingID,
                           Report_Battle& report, DoBattle_ReturnData& reply);
/// Tells a resident that another player has beaten the legion of somebody who attacks the suburb, or wants to.
void reportRescue(World& world, Citizen& resident, int64_t cityShardID, const Citizen& victor, const Citizen& attacker);
/// Ends the legion's attack. The legion is led out and stands before the city as an enemy. The target can't be attacked
/// for an hour, unless there was no battle. Does nothing for a legion without an attack.
void endCityAttack(World& world, Citizen& attacker, Legion& legion);
/// Ends an attack because the target leaves the city, the legion loses its home, or the attacker moves into the city.
/// The attacker gets the price back, and a report. Does nothing for a legion without an attack.
void callOffCityAttack(World& world, Citizen& attacker, Legion& legion, MoreReportTypes reason);

DateTime nextCityAttackEnd(const Citizen& citizen);
/// Ends those of the player's attacks whose time is over.
void endOverdueCityAttacks(World& world, Citizen& citizen);
/// Postpone the end of attacks, and of persons' protection from them, by an absence of the server.
void postponeCityAttacks(World& world, const Absence& absence);
void extendPlayersProtection(World& world, const Absence& absence);
