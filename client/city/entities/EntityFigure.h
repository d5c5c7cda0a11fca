#pragma once

#include "model/rules/CityEnums.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/MilitaryEnums.h"

/// Something that moves in a city, as it looks at one moment.
struct EntityFigure {
    int id = 0;  // the entity's; below 0 a cart or a ship that no server knows of
    entityType type = entityType::Empty;
    eStates state = eStates::Null;
    float x = 0, y = 0;  // in tiles, between two while it moves
    Dircs direction = Dircs::North;
    bool isMoving = false;
    Commodities commodity = Commodities::nothing;  // on board
    float presence = 1;                            // carts and ships come out of nowhere and fade away again

    bool isFighting() const { return state >= eStates::fighting && state <= eStates::attackingLegion; }
};
