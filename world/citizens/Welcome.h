#pragma once

#include "base/DateTime.h"

class World;
struct Citizen;

// Welcomes players who have moved into their first city, with a letter and a line of chat from a resident.

/// Returns when the player is to be welcomed: DateTime::maximum() after the welcome, and while the player has no city
/// or lives on the newcomers' island.
DateTime nextWelcome(const Citizen& citizen);
void welcome(World& world, Citizen& citizen);
