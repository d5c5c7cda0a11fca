#pragma once

class World;

/// Tells the clients how the whole empire stands, with every update: who lives where, who owns what, who is on his way.
void publishEmpire(World& world);
