#pragma once

#include "model/empire/Market.h"
#include "model/empire/Places.h"
#include "model/politics/Alliances.h"
#include "model/politics/Senate.h"

class EmpireAlliances;
struct EmpireChanges;
struct EmpireStatus;

/// What deeds work on besides the player and his city, as the server last told it.
struct Things {
    Places places;
    Alliances alliances;
    Senate senate;
    Markets markets;
    /// For the tribute hall's third and fourth shelf, by commodity.
    std::vector<int32_t> tributeVotes[2];

    /// Takes over a file of the world. Alliances come as `known` has them: it may know of the player's own deeds.
    void takeOver(const EmpireStatus& status, const EmpireChanges& changes, const EmpireAlliances& known, DateTime now);
};
