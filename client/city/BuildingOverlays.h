#pragma once

#include "client/city/CityViewer.h"
#include "client/city/TileSpriteData.h"
#include "model/rules/BuildingTypes.h"

#include <algorithm>

class Building;
class Shard;

// What a building shows besides its picture.

/// Why a building doesn't work, and what it lacks.
void setStatus(TileSpriteData& record, const Shard& shard, const Building& building, const CityViewer& viewer,
               int64_t gameTick);

/// What waits in it to be collected.
void setCommodity(TileSpriteData& record, const Shard& shard, const Building& building, const CityViewer& viewer);

/// The number on it, 1 … 100.
int rankShown(const Building& building, int64_t gameTick);

/// Parts, goods and scaffolding. `record` has its picture and footprint already.
void addPieces(TileSpriteData& record, const Shard& shard, const Building& building, const CityViewer& viewer,
               int64_t gameTick);

/// What a town's workshop makes, before its door: they all look alike else.
SpritePiece townGoodsPiece(buildingTypes type);

/// The glow of an active stone circle.
void addStoneCircleOverlay(TileSpriteData& record);

/// The rail in front of a bridge and the water under it.
void addBridgePieces(TileSpriteData& record, int x, int y);

/// The scaffolding stays a little longer than the work.
constexpr int64_t kScaffoldingRest = 3000;

/// What the clocks of a site count down, in seconds. The last one lasts until the scaffolding is down.
inline int64_t secondsOfWorkLeft(int64_t completionTime, int64_t gameTick)
{
    return std::max<int64_t>(1, (completionTime - gameTick) / 1000);
}
