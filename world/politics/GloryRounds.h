#pragma once

class World;

/// Ends a round, on a Monday. The house with most glory wins it, and with enough rounds the epoch. The world ends with
/// its last epoch.
void endGloryRound(World& world);
