#pragma once

#include "model/records/LegionCalls.h"
#include "model/rules/ErrorCodes.h"
#include "world/World.h"

// Legions on the empire map. They stand before a place (`destShard`), or are on their way there until `arrivalTime`.
// They have no `currentShard` until they enter.

/// Leads a legion into the place before which it stands. `entry` is the side, see MoveLegion::entersPlace().
ErrorCodes enterPlace(World& world, Citizen& citizen, Legion& legion, int entry, MoveLegion_ReturnData& reply);

/// Remembers whether a legion was hostile at the place that it left. If it is recalled, it is hostile there again.
void recordHostilityAtStart(Citizen& owner, const Legion& legion, bool wasHostile);
bool wasHostile(const Citizen& owner, const Legion& legion);

/// When the next legion arrives that was ordered home. It then enters its barracks at once.
DateTime nextHomecoming(const Citizen& citizen);
void admitReturningLegions(World& world, Citizen& citizen);
