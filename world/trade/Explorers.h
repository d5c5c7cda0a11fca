#pragma once

class World;
struct Citizen;

/// Loads or unloads the collectors that have arrived since the last call.
void moveCollectors(World& world, Citizen& citizen);
