#pragma once

#include <cstdint>

class Shard;
class World;
class City;
struct Citizen;

// The simulated citizens of a world. Most of them live in 24 cities. The others exist only as records: they become
// senators and raid players. All are created with the world, except the companions of players who found a city.

/// Adds the simulated citizens to a new world.
void populate(World& world);
/// Adds simulated residents to a city in which nobody lives.
void inhabit(World& world, int64_t cityShardID);

/// Raises a citizen to a rank, with all that the ranks up to it grant.
void riseTo(Citizen& citizen, int rank);

/// Returns a simulated citizen's wealth, 1 to 3, which depends on the rank. growSuburb() builds a suburb to suit it.
int wealthOf(const Citizen& citizen);
/// Builds the suburbs of a city's simulated residents when the city is founded.
void buildSuburbs(World& world, City& city);

/// Extends a new settler's suburb to what suits the citizen's rank.
void extendSuburb(const Citizen& citizen, Shard& city);

/// Return the level of a city without donations, and how much glory it can hold.
int levelOfNewCity();
int gloryCapOfNewCity();

/// Adds simulated citizens with new suburbs to a city that a player has founded: three, but only one in the region
/// Rome, whose cities have few plots.
void addCompanions(World& world, City& city);
