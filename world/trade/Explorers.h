#pragma once

class World;
struct Citizen;

/// Lets collectors load or unload who have arrived since the last call.
void moveCollectors(World& world, Citizen& citizen);
