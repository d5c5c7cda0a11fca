#pragma once

#include "client/city/SpritePiece.h"
#include "model/rules/BuildingTypes.h"

#include <vector>

// The column, the coliseum and the circus grow over fifty levels, surrounded by stones, wood and scaffolding.

constexpr bool isMonument(buildingTypes type)
{
    return type == buildingTypes::Vavurod_column || type == buildingTypes::Coliseum ||
           type == buildingTypes::CircusMaximum;
}

struct MonumentLook {
    SpriteCollectionStringData main;  // empty: the building keeps its usual picture
    std::vector<SpritePiece> pieces;
};
MonumentLook lookOfMonument(buildingTypes type, int level);
