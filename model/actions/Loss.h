#pragma once

#include "model/rules/EconomyEnums.h"

/// An amount that a player loses because the purse or the store is full.
struct Loss {
    Commodities commodity;
    int amount;

    bool operator==(const Loss&) const = default;
};
