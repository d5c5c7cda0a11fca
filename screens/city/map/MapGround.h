#pragma once

#include "engine/map/MapLayer.h"

/// Value noise, 0 … 1: the same soft clouds on every machine.
float cloud(float x, float y);

/// Grass over the whole map and far beyond it. Clouds of light and colour hide that its texture repeats.
void layMeadow(engine::MapLayer& layer);

/// Haze over the land beyond the map: what lies there is of no concern.
void layHaze(engine::MapLayer& layer);
