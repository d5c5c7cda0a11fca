#pragma once

#include "base/DateTime.h"
#include "model/rules/BattleEnums.h"
#include "model/rules/EmpireMapEnums.h"

#include <string>
#include <string_view>

/// The troop in the keys of its texts, after "Battles/key_". Picts have no texts, other enemies only names.
std::string_view nameOfText(eTroopType type);
/// "Legionaries". For a troop without a text, the result contains the name of `type`.
std::string GetTroopNameLocalized(eTroopType type);
/// "Infantry"
std::string GetTroopTypeLocalized(eEntType type);
std::string GetTroopDescriptionLocalized(eTroopType type);

/// "Wolf Legion"; the numbers go from 1 to 10.
std::string GetLegionName(int legionNum);
/// "Pictish", to be put in front of the word for a raid or an invasion.
std::string GetEnemyTypeName(EmpireEnemyTypes enemy);
/// "Pictish Raid" or "Pictish Invasion"
std::string nameOfAttack(EmpireEnemyTypes enemy, bool isRaid);

/// Explains that a legion is in a battle and until when it can't be used.
std::string GetLegionBattleLockTimeErrorString(DateTime until, DateTime now, bool enemyLegion = false);

// Unused part of the agreed interface:

/// The leader of an army of this people.
std::string GetBattleArmyLeaderName(eRace army);
