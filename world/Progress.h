#pragma once

#include "model/rules/ErrorCodes.h"
#include "world/World.h"

// What a player learns: researches that run and wait, and ranks.

/// He knows at least so much of it.
void teach(Citizen& citizen, Researches research, int level);

/// Ends what is due and starts what waits behind it. `grace` = seconds by which a client's clock may be ahead.
void finishResearches(World& world, Citizen& citizen, int grace = 0);

/// Starts a research or queues it.
ErrorCodes startResearch(World& world, Citizen& citizen, Researches research);
/// `queueID` -1 = the one that runs.
void cancelResearch(World& world, Citizen& citizen, int64_t queueID);
/// The running one and those behind it, as the player wants them.
ErrorCodes reorderResearches(World& world, Citizen& citizen, const std::vector<int32_t>& order);

ErrorCodes rankUp(World& world, Citizen& citizen, int32_t& coinsAdded);

/// Tells the cities what their players can do by now.
void updateSlots(World& world, const Citizen& citizen);
