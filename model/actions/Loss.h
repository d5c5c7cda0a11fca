#pragma once

#include "model/rules/EconomyEnums.h"

/// An amount that a player loses because purse or store are full.
struct Loss {
    Commodities commodity;
    int amount;

    bool operator==(const Loss&) const = default;
};
