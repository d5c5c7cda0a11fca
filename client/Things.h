#pragma once

#include "model/empire/Market.h"
#include "model/empire/Places.h"
#include "model/politics/Alliances.h"
#include "model/politics/Senate.h"

/// What deeds work on besides the player and his city, as the server last told it.
struct Things {
    Places places;
    Alliances alliances;
    Senate senate;
    Markets markets;
};
