#pragma once

class World;

/// On a Monday: the house with most glory wins the round, and with enough of them the epoch. After the last one the
/// world has ended.
void endGloryRound(World& world);
