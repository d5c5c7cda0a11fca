#pragma once

#include "battle/Cell.h"

#include <span>

namespace battle {

/// Offsets from a point, nearest first, in the order in which places for troops are tried.
std::span<const Cell> tryPlaceCoords();

}
