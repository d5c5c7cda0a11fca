#pragma once

class World;

/// Fills the senate of a new world. The strongest citizens have the highest seats, a few wait. Free seats between them
/// leave a way up, and the circle is left to players.
void openSenate(World& world);
