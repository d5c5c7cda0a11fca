#pragma once

class World;

/// Founds the alliances of the simulated citizens in a new world. Does nothing in a world that has ever had one.
void foundAlliances(World& world);
