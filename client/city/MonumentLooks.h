#pragma once

#include "client/city/SpritePiece.h"
#include "model/rules/BuildingTypes.h"

#include <vector>

// The column, the coliseum and the circus grow over fifty levels, surrounded by stones, wood and scaffolding.

constexpr int kCompleteMonument = 50;  // level

constexpr bool isMonument(buildingTypes type)
{
    return type == buildingTypes::Vavurod_column || type == buildingTypes::Coliseum ||
           type == buildingTypes::CircusMaximum;
}

/// On the newcomers' island nobody can upgrade the city centre. It looks complete, and two of the monuments half built.
constexpr int levelOnIsland(buildingTypes type)
{
    constexpr int kHalfBuilt = 25;
    return isMonument(type) && type != buildingTypes::CircusMaximum ? kHalfBuilt : kCompleteMonument;
}

struct MonumentLook {
    SpriteCollectionStringData main;  // empty: the building keeps its usual picture
    std::vector<SpritePiece> pieces;
};
MonumentLook lookOfMonument(buildingTypes type, int level);
