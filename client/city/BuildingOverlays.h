#pragma once

#include "client/city/CityViewer.h"
#include "client/city/TileSpriteData.h"
#include "client/world/GameTick.h"
#include "model/layer/IPoint.h"
#include "model/rules/BuildingTypes.h"

#include <algorithm>

class Building;
class Shard;

// Everything that a building shows besides its main picture.

/// Returns the tile to which the building's picture, signs and goods belong: its south-west one.
IPoint anchorOf(const Building& building);

/// Sets why a building doesn't work, and which commodity it lacks.
void setStatus(TileSpriteData& record, const Shard& shard, const Building& building, const CityViewer& viewer,
               int64_t gameTick);

/// Sets the commodity that waits in the building to be collected.
void setCommodity(TileSpriteData& record, const Shard& shard, const Building& building, const CityViewer& viewer,
                  int64_t gameTick);

/// The rank shown on the building, 1 … 100; 0 = none.
int rankShown(const Building& building, int64_t gameTick);

/// Adds parts, goods and scaffolding. The picture and footprint of `record` must be set already.
void addPieces(TileSpriteData& record, const Shard& shard, const Building& building, const CityViewer& viewer,
               int64_t gameTick);

/// The glow of an active stone circle.
void addStoneCircleOverlay(TileSpriteData& record);

/// The rail in front of a bridge and the water under it.
void addBridgePieces(TileSpriteData& record, IPoint tile);

/// Game milliseconds from the end of the work until the scaffolding is removed.
constexpr int64_t kScaffoldingDelay = 3s / 1ms;

/// Returns the seconds that the countdown of a building site shows. After the end of the work it shows 1 until the
/// scaffolding is removed.
inline int64_t secondsOfWorkLeft(int64_t endOfWork, int64_t gameTick)
{
    return std::max<int64_t>(1, secondsUntil(endOfWork, gameTick));
}
