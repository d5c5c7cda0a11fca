#pragma once

#include "model/records/SessionCalls.h"
#include "model/rules/ErrorCodes.h"

class World;
struct Citizen;

/// A newcomer leaves the island for the main world, with all that he has. `request` names a place there, or -1 for the
/// nearest one that is free.
ErrorCodes emigrate(World& island, Citizen& newcomer, const MoveShardsParams& request);

/// The main world looks whether a place is free for him.
ErrorCodes checkPlotForNewcomer(World& mainland, int64_t cityShardID, int forumSlot);
