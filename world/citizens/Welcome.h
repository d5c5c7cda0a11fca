#pragma once

#include "base/DateTime.h"

class World;
struct Citizen;

// Welcomes players who have moved into their first city, with a letter and a line of chat from a resident.

/// Returns DateTime::maximum() for players who have been welcomed, and on the newcomers' island.
DateTime nextWelcome(const Citizen& citizen);
void welcome(World& world, Citizen& citizen);
