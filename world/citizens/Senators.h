#pragma once

class World;

/// The senate of a world that has none yet: the strongest sit highest, a few wait. There is always a way up between
/// them, and the circle is left to persons.
void openSenate(World& world);
