#pragma once

#include "client/profile/ResearchEffects.h"
#include "model/rules/EconomyEnums.h"

#include <optional>

class ClientUserData;
class PlayerResearch;

// clang-format off

/// An entry of the research panel: a research that the player can start, or a completed one.
RECORD(ResearchOffer, Record,
    (int32_t, id),  // value of Researches
    (std::string, name),
    (std::string, sprite),                   // set by the panel
    (int32_t, commodity),                    // what the research is about; 0 = no commodity
    (int32_t, level),                        // the next level, or the completed one
    (std::vector<ResearchEffect>, effects),  // the first entry is the level
    (std::string, about),
    (std::string, awaits),  // what the player needs before the research is of any use; empty: nothing
    (std::string, time),    // duration of the next level; empty for a completed research
    (bool, isDone),         // a completed research, which is only shown
    (std::string, reason),  // why the research can't start now; empty = it can
    (bool, isRankTooLow))

// clang-format on

/// The researches that the player can start now or within the next ranks. `research` belongs to the same player as
/// `user`.
std::vector<ResearchOffer> researchOffers(const ClientUserData& user, const PlayerResearch& research,
                                          ResearchCategoryType category);
std::vector<ResearchOffer> completedResearches(const ClientUserData& user, ResearchCategoryType category);

/// The number of researches in a category that the player's rank allows; 0 if all offers need a higher rank. No value
/// without any offers.
std::optional<int> countOffers(const ClientUserData& user, const PlayerResearch& research,
                               ResearchCategoryType category);
/// The number of completed researches in a category. No value if there are none.
std::optional<int> countCompleted(const ClientUserData& user, ResearchCategoryType category);
/// The lowest rank at which a category has a research left; none if all are completed.
std::optional<int> rankOfNextResearch(const PlayerResearch& research, ResearchCategoryType category);
/// Returns whether all researches are completed.
bool isAllResearched(const PlayerResearch& research);
/// The number of researches that the player can start now, one after the other; 0 while a research is running.
int countStartableResearches(const ClientUserData& user, const PlayerResearch& research);
