#pragma once

#include "model/records/SessionCalls.h"
#include "model/rules/ErrorCodes.h"

class World;
struct Citizen;

/// Moves a newcomer from the island to the main world, with all belongings. `request` names a plot there, or -1 for the
/// nearest free one.
ErrorCodes emigrate(World& island, Citizen& newcomer, const MoveShardsParams& request);

/// Returns whether a newcomer can settle on this plot of the main world.
ErrorCodes checkPlotForNewcomer(World& mainland, int64_t cityShardID, int forumSlot);
