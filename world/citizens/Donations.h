#pragma once

#include "base/DateTime.h"

class Shard;
class World;

// Simulated citizens give for the docks, wharves and public buildings of their city. Where nobody looks, the city's
// level follows from the world's age; a city that is opened for the first time has the buildings for it.

/// Upgrades the public buildings of a new city with residents to what they have built since the world began.
void buildCentre(const World& world, Shard& city);
/// Returns the level of such a city before it is opened.
int levelOfUnopenedCity(const World& world);
/// Return the level of a new city without residents, and how much glory any city can hold before players donate.
int levelOfNewCity();
int gloryCapOfNewCity();
