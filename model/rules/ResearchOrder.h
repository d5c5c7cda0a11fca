#pragma once

#include "model/rules/ResearchRules.h"

// Which researches a player is offered, and in which order.

/// By the rank that the next level asks for, then by number.
std::vector<Researches> getResearchOrder(int rank, ResearchList researches, bool includeAtMaxLevel,
                                         bool ignoreUnstartedResearches);

/// As the research panel shows them: group by group, and by rank within each. For completed ones rank and flags don't
/// matter: all that the player holds are listed.
std::vector<Researches> getResearchOrderWithCustomSortingForClient(int rank, ResearchList researches,
                                                                   bool includeAtMaxLevel,
                                                                   bool ignoreUnstartedResearches,
                                                                   bool forCompletedResearches);

/// What every player holds from the beginning.
std::vector<Researches> getFreebieResearches();

/// What reaching a rank opens, with all that is attached to it.
std::vector<Researches> GetUnlockedResearchesAtRank(int rank);
