#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/Player.h"

#include <functional>
#include <optional>

class Shard;

/// The nearest place on the player's ground where a building of that many tiles can stand: its north-west tile. It
/// looks from `start` outwards and passes over whatever isn't the edge of the land. `wanted` is the ground that it
/// needs besides grass; `fits` has the last word.
std::optional<IPoint> findClosestValidPlacement(const Shard& shard, PlayerID player, IPoint start, int size,
                                                logicType wanted, const std::function<bool(IPoint northWest)>& fits);
