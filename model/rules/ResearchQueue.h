#pragma once

#include "model/rules/Player.h"

// What a player studies: one research runs, others may wait behind it.

/// He knows at least so much of it.
void teach(Player& player, Researches research, int level);

/// The levels as they will be when all that runs and waits is done.
std::vector<ResearchItem> withQueue(const Player& player);

/// How many may wait, by his cards.
int getQueuePlaces(const Player& player, DateTime now);

/// One level more, with all that comes along: attached researches, and for politics the temple of another god.
void completeResearch(Player& player, Researches research);

/// The next one in the queue starts. From then on it counts: each makes the next one longer.
void startNextResearch(Player& player, DateTime from);
/// What runs is given up, and counts no more.
void dropCurrentResearch(Player& player);

/// Ends what is due and starts what waits behind it. False when nothing was due.
bool endResearches(Player& player, DateTime until);
