#pragma once

#include "base/DateTime.h"
#include "model/rules/BuildingTypes.h"

class World;
struct Citizen;

// What simulated citizens have. All of it follows from the rank, and the rank from the province, the citizen and the
// day. So a suburb or a legion looks the same whether it grew day by day or is built when somebody first sees it.

/// How a simulated citizen rises in rank.
struct Career {
    int firstRank = 1;                  // in a new world; a citizen who is still below it rises quickly
    int highestRank = 1;                // where the citizen stays
    DateTime::Duration timeForARank{};  // on average
};

/// Returns the career of a resident of a province. Neighbours differ in the first rank and the time, so they overtake
/// each other.
Career careerOfResident(int64_t userID, int provinceLevel);
/// Returns the career of a citizen without a city, who is a senator and raids players. `position` goes from 0 for the
/// weakest to 1 for the strongest. At any time there are some of each strength.
Career careerOfSenator(int64_t userID, double position);
/// Returns the career of an existing simulated citizen, by where the citizen lives now.
Career careerOf(World& world, const Citizen& citizen);

/// Returns how long the citizen keeps a rank. No two ranks take equally long.
DateTime::Duration timeInRank(const Career& career, int64_t userID, int rank);

// The suburb. Its houses and other buildings are those that players of the same rank have.

int forumLevelAt(int rank);  // 1 … 50
int numHousesAt(int rank, int64_t cityShardID);
/// Returns the level of the best house, which is its type.
int houseLevelAt(int rank);
/// Returns how many workshops, mines or service buildings of a type there are, and their level.
int numBuildingsAt(buildingTypes type, int rank);
int buildingLevelAt(int rank);
