#pragma once

#include "model/rules/Player.h"

#include <climits>
#include <vector>

// A player's current research and the queue behind it.

/// Raises the player's level of a research to at least `level`.
void grantResearch(Player& player, Researches research, int level);
/// Grants the researches attached to one that the player has. They can't be started on their own.
void grantAttachedResearches(Player& player, Researches research);
inline std::vector<Researches> allResearches()
{
    return allBetween(Researches(1), Researches(toInt(Researches::ResearchesEND) - 1));
}
/// Replaces the player's researches by all that exist, at their highest levels.
void learnEverything(Player& player);
/// Returns whether the research is completed, in progress or queued.
bool isResearchedOrPlanned(const Player& player, Researches research);

/// Returns the player's levels after the current research and the queue's first entries, by default all of them.
std::vector<ResearchItem> researchesAfterQueue(const Player& player, int numEntries = INT_MAX);

/// The number of researches that the queue can hold. Only cards in play provide places.
int getQueuePlaces(const Player& player, DateTime now);

/// Raises a research by one level and grants what comes with it: attached researches, and for politics the worship of
/// another god.
void completeResearch(Player& player, Researches research);

/// Cards that are in play at the start shorten a research.
std::chrono::milliseconds getResearchDurationWithCards(const Player& player, int numCompleted, int nextLevel,
                                                       Researches research, DateTime start);
/// Starts the next research of the queue. It counts as completed from now on, which makes later ones longer.
void startNextResearch(Player& player, DateTime from);
/// Cancels the current research, which then no longer counts as completed.
void cancelCurrentResearch(Player& player);

struct EndedResearch {
    Researches research;
    int level;
    DateTime end;
};
/// Completes all researches due until a time and starts those queued behind them. Returns them in order.
std::vector<EndedResearch> endResearches(Player& player, DateTime until);
