#pragma once

#include "model/politics/Senate.h"

/// What deeds work on besides the player and his city, as the server last told it.
struct Things {
    Senate senate;
};
