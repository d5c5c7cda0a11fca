#pragma once

#include "model/rules/BattleEnums.h"
#include "model/rules/ResearchEnums.h"

/// The buildings of a fort, in numbers that hold for every battle. Levels count from 0 to 50.

/// The name of a building's texts and pictures; empty for what is no building.
std::string_view getBuildingName(eBuildings type, eRace race);
/// Cells along an edge.
int getBuildingSize(eBuildings type);
bool isSiegeEngine(eBuildings type);
bool isBattleBuilding(int type);
/// Army records also number them from 0.
eBuildings battleBuildingOf(uint8_t type);
bool CanBattleBuildingTypeBeSabotaged(eBuildings type);
eShooterType GetShooterTypeFromBuildingType(eBuildings type);

float getBuildingHPs(eBuildings type, int level);
/// Of all six bursts together.
float getFirepotDamage(int level);
float getCaltropsDamage(int level);
float getCaltropsSlowSeconds(int level);
/// Cells from a trap at which it springs; `range` for every other building.
float GetNonShooterBuildingRange(eBuildings type, float range);

/// The number that the research screen shows for a fortification at a level.
int getDisplayResearchValue(Researches research, int level);
