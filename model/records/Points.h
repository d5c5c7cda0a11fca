#pragma once

#include "base/Record.h"

// Fields that many replies share: the player's points after the call. `Base` grows by `Rate` per millisecond, up to
// `Cap`; `Overflow` lies above the cap. `Bonus` is a daily reward for collected goods. `…_LEFT` omits the cap, for
// deeds that can't change it.

// clang-format off

#define COMMAND_POINTS_LEFT                                                                                            \
    (double, commandPointRate), (double, commandPointBase), (double, commandPointOverflow), (double, commandPointBonus)
#define COMMAND_POINTS COMMAND_POINTS_LEFT, (double, commandPointCap)

#define TACTICAL_POINTS_LEFT                                                                                           \
    (double, tacticalPointRate), (double, tacticalPointBase), (double, tacticalPointOverflow)
#define TACTICAL_POINTS TACTICAL_POINTS_LEFT, (double, tacticalPointCap)

#define IMPERIAL_POINTS                                                                                                \
    (double, imperialPointsRate), (double, imperialPointsBase), (double, imperialPointsCap),                           \
    (double, imperialPointsOverflow)

#define SENATE_IMPERIAL_POINTS                                                                                         \
    (double, senateImperialPointsRate), (double, senateImperialPointsBase), (double, senateImperialPointsCap)

/// The completed researches, the current one and the queue.
#define RESEARCH_STATE                                                                                                 \
    (List<ResearchItem>, researches), (List<ResearchQueueItem>, researchQueue),                                        \
    (DateTime, researchEndTime, DateTime::maximum()), (Researches, currentResearch), (int32_t, researchPoints),        \
    (int32_t, numCompletedResearches)
