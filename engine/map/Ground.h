#pragma once

#include "engine/map/MapLayer.h"

namespace engine {

// What the grounds of all maps have in common. They look grown, and yet the same at each visit and on every machine.

/// Chance of a place, 0 … 1: neighbours have nothing in common.
float chanceAt(int x, int y);

/// Soft chance, 0 … 1: neighbouring points have neighbouring values.
double cloud(double x, double y);

/// Joins corners that lie in rows of `columns` to a cloth. Where all four corners of a square are clear, it has a hole.
void joinSquares(MapLayer& layer, int columns);

}
