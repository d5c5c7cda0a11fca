#pragma once

class WorldClock;

/// Hangs into a world's clock what ends and comes round there by itself, with a line for each.
void addEndings(WorldClock& clock);
