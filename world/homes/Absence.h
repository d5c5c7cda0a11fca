#pragma once

class World;

/// Nobody can put anybody out on the newcomers' island. Once people live in each of its cities, those who haven't been
/// seen for a month give way to the next: they get another plot when they come back.
void clearAbsentNewcomers(World& island);
