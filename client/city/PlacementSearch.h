#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/Player.h"

#include <functional>
#include <optional>

class Shard;

/// Searches the player's ground for the nearest place where a building of size × size tiles can stand, and returns the
/// place's north-west tile. The search begins with the place whose south-west tile is `southWest`, and spreads from
/// there to the edge of the map. The south-west tile has to be open land or the resource `wanted`; Empty stands for no
/// resource. `fits` makes the final check.
std::optional<IPoint> findClosestValidPlacement(const Shard& shard, PlayerID player, IPoint southWest, int size,
                                                logicType wanted, const std::function<bool(IPoint northWest)>& fits);
