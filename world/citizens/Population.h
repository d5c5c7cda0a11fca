#pragma once

class Shard;
class World;
class City;
struct Citizen;

// Who lives in a world besides persons. Most of them are at home in 24 cities, the others are known by name alone: the
// senators, and those who attack. They exist from the first day; a visit makes nobody.

/// Fills a world that has none of them yet.
void populate(World& world);

/// He rises as a person does, all at once.
void riseTo(Citizen& citizen, int rank);

/// How his suburb has grown, see growSuburb().
int wealthOf(const Citizen& citizen);
/// Whoever lives in a city that somebody sees for the first time has built there.
void buildSuburbs(World& world, City& city);

/// Makes of a settler's suburb what somebody of his rank has.
void buildOn(const Citizen& citizen, Shard& city);

/// Of a city in which nobody has given anything yet.
int levelOfNewCity();

/// Nobody shall found alone: three citizens join him, and begin small.
void joinFounder(World& world, City& city);
