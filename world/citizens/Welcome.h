#pragma once

#include "base/DateTime.h"

class World;
struct Citizen;

// A person who has moved into a city for the first time is welcomed: a letter and a line of chat from whoever leads it.

/// Never for who has been, and on the newcomers' island.
DateTime nextWelcome(const Citizen& citizen);
void welcome(World& world, Citizen& citizen);
