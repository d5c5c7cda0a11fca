#pragma once

#include "model/records/BattleCalls.h"
#include "model/records/BattleReport.h"
#include "model/rules/ErrorCodes.h"
#include "world/World.h"

// Who attacks another player's suburb has an hour for it. What bars his way is fought first; with the forum falls the
// prize that he has chosen. As long as he acts he strikes first, and when he hesitates the city may strike him.

ErrorCodes preAttackCity(World& world, Citizen& citizen, const PreAttackCityParams& request,
                         PreAttackCity_ReturnData& reply);
ErrorCodes attackCity(World& world, Citizen& citizen, const AttackCityParams& request, AttackCity_ReturnData& reply);

/// Whose turn it is: may this legion attack now, what belongs to the city or another legion?
bool isProtectedInCityAttack(const Shard& city, const Legion& attacker, const Legion* target);
/// Its hour is over, and the last battle is still being fought: nobody begins another one.
bool isCityAttackOver(const Shard& city, const Legion& attacker);
/// He acts: for some minutes it stays his turn. Once that is over, it doesn't come back.
void attackGoesOn(World& world, const Legion& attacker);
/// `buildingID` 0: against a legion. The forum brings the prize; a defeat ends the attack.
void battleOfCityAttackIsOver(World& world, Citizen& attacker, Legion& legion, Citizen& owner, int32_t buildingID,
                              Report_Battle& report, DoBattle_ReturnData& reply);
/// Out of the city, as its enemy. Nothing happens to a legion that attacks none.
void endCityAttack(World& world, Citizen& attacker, Legion& legion);

DateTime nextCityAttackEnd(const Citizen& citizen);
void endCityAttacks(World& world, Citizen& citizen);
/// The world has stood still: they go on as long as they would have.
void delayCityAttacks(World& world, int64_t seconds);
/// Whoever has peace keeps as much of it.
void delayPeace(World& world, int64_t seconds);
