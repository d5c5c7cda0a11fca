#pragma once

#include "client/city/SpritePiece.h"
#include "model/rules/BuildingTypes.h"

#include <vector>

class Building;
class Shard;

/// Returns the pictures that show a building, from back to front. Positions are relative to the first picture. `state`
/// comes from pictureStateOf(), or for the Pax Romana from GetPaxRomanaLevelBand(). A fort's damage alone is also a
/// state: that of the player's own fort.
std::vector<SpritePiece> picturePieces(buildingTypes type, int upgradeRank, int state = 0);

/// Encodes what else the picture depends on: a fort's damage and owner, goods in a wharf, the side on which a dock
/// faces the water, the quarter of an exit arch.
int pictureStateOf(const Building& building, const Shard& shard, bool isOwn);
