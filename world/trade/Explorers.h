#pragma once

class World;
struct Citizen;

/// Loads or unloads the collectors, which records call explorers, that have arrived since the last call.
void moveCollectors(World& world, Citizen& citizen);
