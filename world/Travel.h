#pragma once

#include "model/records/LegionCalls.h"
#include "model/rules/ErrorCodes.h"
#include "world/World.h"

// Legions on the empire map. One that stands there waits outside a place (`destShard`, reached at `arrivalTime`); it
// has no `currentShard` until it enters.

/// Out of the city in which it stands, to the place outside its walls.
ErrorCodes leaveShard(World& world, Citizen& citizen, Legion& legion);

/// Sends it to another place, or lets it enter the one that it has reached.
ErrorCodes moveLegion(World& world, Citizen& citizen, const MoveLegionParams& request, MoveLegion_ReturnData& reply);

/// Turns it round on its way.
ErrorCodes cancelMove(World& world, Legion& legion);
