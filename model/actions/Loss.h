#pragma once

#include "model/rules/EconomyEnums.h"

/// What finds no room any more of something that fills a player's purse and stores.
struct Loss {
    Commodities commodity;
    int amount;

    bool operator==(const Loss&) const = default;
};
