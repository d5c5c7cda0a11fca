#pragma once

#include "model/records/SessionCalls.h"
#include "model/rules/ErrorCodes.h"

class World;
struct Citizen;

/// Moves a newcomer from the island to the main world, with all belongings. Without a city in `request` (`newShardID`
/// -1) the newcomer gets the nearest free plot.
ErrorCodes emigrate(World& island, Citizen& newcomer, const MoveShardsParams& request);

/// Returns why a newcomer can't settle on this plot of the main world, or kAccepted.
ErrorCodes checkPlotForNewcomer(World& mainWorld, int64_t cityShardID, int forumSlot);
