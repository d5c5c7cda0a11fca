#pragma once

#include "model/rules/Player.h"

#include <vector>

// What a player studies: one research runs, others may wait behind it.

/// He knows at least so much of it.
void teach(Player& player, Researches research, int level);
/// What comes along with a research that he knows: nobody can begin it by itself.
void teachAttached(Player& player, Researches research);
/// It runs, waits, or is done.
bool knowsOrStudies(const Player& player, Researches research);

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

struct EndedResearch {
    Researches research;
    DateTime end;
};
/// Ends what is due and starts what waits behind it.
std::vector<EndedResearch> endResearches(Player& player, DateTime until);
