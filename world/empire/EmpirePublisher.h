#pragma once

class World;

/// Publishes the state of the whole empire: who lives where, what belongs to whom, and what is moving.
void publishEmpire(World& world);

/// The same in two steps. In between the file is written in another thread, until world.empireNews.isWritten().
void beginEmpireFile(World& world);
void saveEmpireFile(World& world);
