#pragma once

#include "client/city/SpritePiece.h"
#include "model/rules/BuildingTypes.h"

#include <vector>

class Building;

// Buildings that are composed of parts, with more parts at every level. The forum has a file of its own.

/// The fort in a barracks' yard, or a separate one. `damage` is a percentage.
SpriteCollectionStringData GetFortStateSpriteString(int damage, bool hasBanner);
/// Other players see no banner on a damaged fort.
bool hasBanner(const Building& fort, bool isOwn);

/// `isPlan`: the player is choosing a place for the barracks. Their picture has a banner then; finished barracks have
/// the legion's banner beside them.
std::vector<SpritePiece> barracksPieces(int level, int fortDamage, bool isPlan = false);

/// The side of a dock that faces the water.
enum class DockSide { North, East, South, West };
DockSide dockSide(const Building& dock, bool isTown);
/// Quays, cranes, a warehouse and piles of goods.
std::vector<SpritePiece> dockPieces(int level, DockSide side, bool isTown);

/// A box and the goods in it; an empty wharf shows only the sign of its goods.
std::vector<SpritePiece> wharfPieces(buildingTypes wharf, bool hasGoods);
