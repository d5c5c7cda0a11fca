#pragma once

#include <cstdint>
#include <set>
#include <string>

class City;
class World;
struct Citizen;

// The simulated citizens of a world. Most of them live in 24 cities. The others exist only as records: they become
// senators and raid players. All are created with the world, except the companions of players who found a city.

/// Adds the simulated citizens to a new world.
void populate(World& world);
/// Adds simulated residents to a city in which nobody lives.
void inhabit(World& world, int64_t cityShardID);

/// Raises a citizen to a rank, with all that the ranks up to it grant.
void riseTo(Citizen& citizen, int rank);

/// Teaches a simulated citizen the researches on stores and services that players of the same rank can have.
void study(Citizen& citizen);

/// Builds the suburbs of a city's simulated residents when the city is founded.
void buildSuburbs(World& world, City& city);

/// Adds three simulated citizens with new suburbs to a city that a player has founded.
void addCompanions(World& world, City& city);
/// Lets somebody new move into cities in which players have few neighbours, on one day in a week. Called every day.
void replaceNeighbours(World& world);

/// Gives simulated residents of a city other names than those that a new resident knows from the newcomers' island.
/// Worlds of earlier versions have the same names on both.
void renameNamesakes(World& world, int64_t cityShardID, const std::set<std::string>& knownNames);
