#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/MilitaryEnums.h"
#include "model/rules/Player.h"

#include <vector>

class Shard;
class Turn;
class World;
struct Citizen;
struct City;

// The military strength of simulated citizens. It follows from the rank alone, at home as on raids.

constexpr int kRanksForALevel = 12;  // of each military research

/// Raises the citizen's military researches to what suits the rank. Players have much else to study, too.
void studyWar(Player& citizen, int ranksForALevel = kRanksForALevel);
/// Returns the plan for each fort of the citizen's buildings.
std::vector<CityDefenseItem> fortPlanOf(const Player& citizen);
/// Returns the troops of a legion, a type for each cohort.
std::vector<TroopTypes> troopsOf(const Player& citizen);

/// Gives the legion full cohorts of the citizen's troops, and repairs its fort.
void fillRanks(const Player& citizen, Legion& legion);

/// Moves the legion on a city's map to the first tile from which it can attack the building or legion at `target`.
/// Returns false when there is none.
bool moveWithinReach(Shard& city, const Legion& legion, IPoint target);

/// `NoEnemy` also stands for a battle that wasn't possible.
enum class Encounter { NoEnemy, Victory, Defeat };
/// Fights a battle as a player's client does, but free of charge. `target` is a tile of the place's map or, with
/// kLegionTargetX and an ID, a legion before the place.
Encounter fightBattle(World& world, Citizen& citizen, const Legion& legion, int64_t shardID, IPoint target);
/// Returns one of the enemies' legions that stand before the same place of the empire map and bar the legion's way, or
/// nullptr.
const Legion* findEnemyBeforePlace(const Turn& turn, const Legion& legion);
/// Lets the legion fight one of the enemies' legions that stand before the same place of the empire map. Others follow
/// in the next turns, as each battle takes long. Players whom the citizen spares aren't attacked.
Encounter fightEnemyBeforePlace(const Turn& turn, const Legion& legion);
/// Restores the legion's strength and leads it into its city, on the map if the city is founded.
void enterHomeCity(Turn& turn, Legion& legion);
/// Returns the citizen's legion that could fight in this city now, or nullptr.
const Legion* findReadyLegion(const Turn& turn, int64_t cityShardID);
/// Lets this legion strike the one that attacks a suburb there, if it is the city's turn.
Encounter strikeInCity(const Turn& turn, City& city, const Legion& attacker);
