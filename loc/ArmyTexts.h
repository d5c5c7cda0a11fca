#pragma once

#include "base/DateTime.h"
#include "model/rules/BattleEnums.h"
#include "model/rules/EmpireMapEnums.h"

#include <string>

/// "Legionaries"; a troop without a name says so with its number.
std::string GetTroopNameLocalized(eTroopType type);
/// "Infantry"
std::string GetTroopTypeLocalized(eEntType type);
std::string GetTroopDescriptionLocalized(eTroopType type);

/// "Wolf Legion"; the numbers go from 1 to 10.
std::string GetLegionName(int legionNum);
/// "Pictish", to stand before what they are up to: a raid, an invasion.
std::string GetEnemyTypeName(EmpireEnemyTypes enemy);

/// Why a legion that a battle holds can't do anything else, and until when.
std::string GetLegionBattleLockTimeErrorString(DateTime until, DateTime now, bool enemyLegion = false);

// The game doesn't use this yet.

/// Who leads an army of that people.
std::string GetBattleArmyLeaderName(eRace army);
