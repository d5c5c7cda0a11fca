#pragma once

class World;
class City;
struct Citizen;

// Who lives in a world besides persons. Most of them are at home in 24 cities, the others are known by name alone: the
// senators, and those who attack. They exist from the first day; a visit makes nobody.

/// Fills a world that has none of them yet.
void populate(World& world);

/// He rises as a person does, all at once.
void riseTo(Citizen& citizen, int rank);

/// Whoever lives in a city that somebody sees for the first time has built there.
void buildSuburbs(World& world, City& city);

/// Nobody shall found alone: three citizens join him.
void joinFounder(World& world, City& city);
