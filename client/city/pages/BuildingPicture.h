#pragma once

#include "client/city/SpritePiece.h"
#include "model/rules/BuildingTypes.h"

#include <vector>

class Building;
class Shard;

/// Returns the pictures that show a building in a panel, from back to front. The others are placed relative to the
/// first. For `state` see pictureStateOf(); for the Pax Romana it is the band of the city's level.
std::vector<SpritePiece> picturePieces(buildingTypes type, int upgradeRank, int state = 0);

/// Encodes what else the picture depends on: a fort's damage and owner, goods in a wharf, the side on which a dock
/// faces the water.
int pictureStateOf(const Building& building, const Shard& shard, bool isOwn);
