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

/// The player's forum right after it was founded: the area of the city that the player owns, the player's number within
/// the city, the forum as Building and ShardResources, and the statue on its pillar (-1234 = not sent). In requests,
/// `forumSlot` is the number of a plot.
#define NEW_FORUM                                                                                                      \
    (int32_t, ownershipMappingZone, -1), (int32_t, ownershipMappingPlayer, -1), (int32_t, newForumID, -1),             \
    (std::optional<Bytes>, forumData), (std::optional<Bytes>, forumSlot), (ForumTopperIDs, forumTopper, -1234)

/// The player's TributeTurn.
#define TRIBUTE_TURN                                                                                                   \
    (DateTime, TributeHall_NextCollectionTime), (int32_t, TributeHall_AllocatedRow, -1),                               \
    (Commodities, TributeHall_VoteType3, -1), (Commodities, TributeHall_VoteType4, -1)
