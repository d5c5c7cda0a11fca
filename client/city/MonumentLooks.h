#pragma once

#include "client/city/SpritePiece.h"
#include "model/rules/BuildingTypes.h"

#include <vector>

// The column, the coliseum and the circus rise over fifty levels, with stones, wood and scaffolding all around.

constexpr bool isMonument(buildingTypes type)
{
    return type == buildingTypes::Vavurod_column || type == buildingTypes::Coliseum ||
           type == buildingTypes::CircusMaximum;
}

struct MonumentLook {
    SpriteCollectionStringData main;  // not shown: the picture stays as it is
    std::vector<SpritePiece> pieces;
};
MonumentLook lookOfMonument(buildingTypes type, int level);
