#pragma once

class World;
struct Citizen;

/// Gives a player without a city his first one: where players begin while that has room, then in the nearest city of
/// the homeland, which is founded when nobody has come there before. False when the whole homeland is full.
bool giveHome(World& world, Citizen& citizen);
