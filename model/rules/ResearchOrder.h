#pragma once

#include "model/rules/ResearchRules.h"

// The researches that a player is offered, and their order.

/// Sorted by the rank that the next level requires, then by number.
std::vector<Researches> getResearchOrder(int rank, ResearchList researches, bool includeAtMaxLevel = false,
                                         bool ignoreUnstartedResearches = false);

/// Sorted as in the research panel: by group, then by rank. `forCompletedResearches` lists all of `researches`,
/// whatever `rank` and the other flags say.
std::vector<Researches> getResearchOrderWithCustomSortingForClient(int rank, ResearchList researches,
                                                                   bool includeAtMaxLevel,
                                                                   bool ignoreUnstartedResearches,
                                                                   bool forCompletedResearches);

/// The researches that every player has from the beginning.
std::vector<Researches> getFreebieResearches();

/// The researches that a rank unlocks, including those attached to them.
std::vector<Researches> GetUnlockedResearchesAtRank(int rank);
