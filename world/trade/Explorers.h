#pragma once

class World;
struct Citizen;

/// Lets the collectors load, turn round and unload who have arrived since.
void moveExplorers(World& world, Citizen& citizen);
