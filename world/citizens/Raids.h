#pragma once

#include <cstdint>

class World;
struct Absence;

/// Postpones the end of the time after a move or a raid in which simulated citizens don't raid the player.
void extendPeaceFromRaiders(World& world, const Absence& absence);
