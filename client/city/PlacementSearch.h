#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/Player.h"

#include <functional>
#include <optional>

class Shard;

/// Returns the north-west tile of the nearest place on the player's ground where a building of size × size tiles can
/// stand. The search spreads from `start`, the south-west tile of the first place, over all tiles inside the map's
/// edge. `wanted` is the resource that the building needs, or Empty: its tiles are tried as well as open land. `fits`
/// makes the final check.
std::optional<IPoint> findClosestValidPlacement(const Shard& shard, PlayerID player, IPoint start, int size,
                                                logicType wanted, const std::function<bool(IPoint northWest)>& fits);
