#pragma once

#include "model/shard/Shard.h"
#include "world/Citizen.h"
#include "world/maker/CityMaker.h"

// A player's legions: their records belong to him, their markers to the maps on which they stand.

/// The first legion of a suburb, with its marker and its barracks.
Legion& raiseLegion(Citizen& citizen, Shard& shard, const Suburb& suburb);

/// As many cohorts as its barracks allow; new ones are empty.
void fitCohorts(Legion& legion, int barracksRank);

/// How strong it is, in percent of itself at full strength.
int getHealthPercent(const Legion& legion);
