#pragma once

#include "client/city/entities/MoveRoute.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/MilitaryEnums.h"

/// The appearance of a moving object in a city at one moment.
struct EntityFigure : MoveRoute::Moment {
    int id = 0;  // of the entity; negative for the client's own carts and ships
    entityType type = entityType::Empty;
    eStates state = eStates::Null;
    Commodities commodity = Commodities::nothing;  // carried goods
    float opacity = 1;                             // carts and ships fade in and out
};
