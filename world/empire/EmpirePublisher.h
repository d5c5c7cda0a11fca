#pragma once

class World;

/// Publishes the state of the whole empire: who lives where, what belongs to whom, and what is moving.
void publishEmpire(World& world);
