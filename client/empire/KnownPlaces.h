#pragma once

#include "model/empire/EmpireFile.h"
#include "model/empire/Places.h"

/// What the empire's file tells of its places, for the rules that ask who owns what. Of claims it names the highest
/// one; the player's own stay known from the replies.
void takePlaces(const EmpireStatus& status, const EmpireChanges& changes, Places& places);
