#pragma once

#include "client/city/SpritePiece.h"
#include "model/rules/BuildingTypes.h"

#include <vector>

// Buildings that are put together from parts, more of them with every level. The forum has a file of its own.

/// The fort in a barracks' yard, or one on its own. Damage is a percentage.
SpriteCollectionStringData GetFortStateSpriteString(int damage, bool hasBanner);

/// A plan shows its banner; barracks that stand have their legion's beside them.
std::vector<SpritePiece> barracksPieces(int level, int fortDamage, bool isPlan = false);

/// The side that a dock turns to the water.
enum class DockSide { North, East, South, West };
DockSide dockSide(int x, int y, bool isTown);
/// Quays, cranes, a warehouse and piles of goods.
std::vector<SpritePiece> dockPieces(int level, DockSide side, bool isTown);

/// A box and the goods in it; on an empty wharf only their sign.
std::vector<SpritePiece> wharfPieces(buildingTypes wharf, bool hasGoods);
