#pragma once

#include "model/empire/Market.h"
#include "model/empire/Places.h"
#include "model/politics/Alliances.h"
#include "model/politics/Senate.h"

#include <vector>

/// What deeds work on besides the player and his city, as the server last told it.
struct Things {
    Places places;
    Alliances alliances;
    Senate senate;
    std::vector<Market> markets;  // of the capitals
};
