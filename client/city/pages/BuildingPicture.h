#pragma once

#include "client/city/SpritePiece.h"
#include "model/rules/BuildingTypes.h"

#include <vector>

class Building;
class Shard;

/// A building as panels show it, with no city around it, from back to front. The first piece carries the others.
/// `state` says how this one stands there: see pictureStateOf(). Of the Pax Romana it is the band of the city's level.
std::vector<SpritePiece> picturePieces(buildingTypes type, int upgradeRank, int state = 0);

/// The damage of a fort and whose it is, goods in a wharf, the side on which a dock has the water.
int pictureStateOf(const Building& building, const Shard& shard, bool isOwn);
