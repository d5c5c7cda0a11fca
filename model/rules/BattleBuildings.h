#pragma once

#include "model/rules/BattleEnums.h"
#include "model/rules/ResearchEnums.h"

// The properties of a fort's buildings. Levels count from 0.
constexpr int kHighestBattleLevel = 50;  // of these buildings and of troops

/// The stem of the names of a building's texts and pictures; empty if the type is no building.
std::string_view getBuildingName(eBuildings type, eRace race);
/// Cells along an edge.
int getBuildingSize(eBuildings type);
bool isSiegeEngine(eBuildings type);
/// Troops walk over traps.
constexpr bool isTrap(eBuildings type) { return type == eBuildings::firepot || type == eBuildings::caltrops; }
bool isBattleBuilding(int type);
/// Army records store a building either by its number in eBuildings or by one that starts with 0 for the tower.
eBuildings battleBuildingOf(uint8_t type);
bool CanBattleBuildingTypeBeSabotaged(eBuildings type);
eShooterType GetShooterTypeFromBuildingType(eBuildings type);

float getBuildingHPs(eBuildings type, int level);
/// The damage of all six bursts of a firepot together.
float getFirepotDamage(int level);
float getCaltropsDamage(int level);
float getCaltropsSlowSeconds(int level);
// In cells
constexpr float kFireRadius = 3.5f;  // of firepots and fire towers
constexpr float kCaltropsRadius = 2;
/// The distance in cells at which a trap springs; returns `range` for every other building.
float GetNonShooterBuildingRange(eBuildings type, float range);

/// The fort points that a fort can use at a research level: that of a city, and that of a legion.
int getFortificationPointsFromResearch(int researchLevel);
int getLegionFortificationPointsFromResearch(int researchLevel);

/// The value that the research screen shows for a fortification at a level.
int getDisplayResearchValue(Researches research, int level);
