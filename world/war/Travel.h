#pragma once

#include "model/records/LegionCalls.h"
#include "model/rules/ErrorCodes.h"
#include "world/World.h"

// Legions on the empire map. One that stands there waits outside a place (`destShard`, reached at `arrivalTime`); it
// has no `currentShard` until it goes in.

/// Finds it a place on the map of what it stands outside of. `entry` = by which way, see MoveLegion.
ErrorCodes goInside(World& world, Citizen& citizen, Legion& legion, int entry, MoveLegion_ReturnData& reply);

/// On which side a legion on the march was at the place that it left. Called back, it is on that side again.
void rememberSide(Citizen& owner, const Legion& legion, bool wasHostile);
bool wasHostile(const Citizen& owner, const Legion& legion);

/// Who was ordered home goes on to his barracks when he reaches the city.
DateTime nextHomecoming(const Citizen& citizen);
void letHomecomersIn(World& world, Citizen& citizen);
