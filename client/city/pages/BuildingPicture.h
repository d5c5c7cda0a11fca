#pragma once

#include "client/city/SpritePiece.h"
#include "model/rules/BuildingTypes.h"

#include <vector>

/// A building as panels show it, with no city around it, from back to front. The first piece carries the others.
std::vector<SpritePiece> picturePieces(buildingTypes type, int upgradeRank);
