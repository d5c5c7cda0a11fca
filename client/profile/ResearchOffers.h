#pragma once

#include "client/profile/ResearchEffects.h"
#include "model/rules/EconomyEnums.h"

#include <optional>

class ClientUserData;
class PlayerResearch;

// clang-format off

/// A card of the research panel: what the scholars could turn to next, or what they have worked out.
RECORD(ResearchOffer, Record,
    (int32_t, id),          // of Researches
    (std::string, name),
    (std::string, sprite),  // the panel knows the pictures
    (int32_t, commodity),   // that it is about; 0: none
    (int32_t, level),       // that it leads to, or that is done
    (std::vector<ResearchEffect>, effects),  // the level is the first
    (std::string, about),
    (std::string, awaits),  // what he needs before it is of any use to him; empty: nothing
    (std::string, time),    // that the next level takes; empty for what is done
    (bool, isDone),         // it only tells
    (std::string, reason),  // why not now; empty = a tap starts it
    (bool, isRankTooLow))

// clang-format on

/// All that he can study now or within the next ranks.
std::vector<ResearchOffer> researchOffers(const ClientUserData& user, const PlayerResearch& research,
                                          ResearchCategoryType category);
std::vector<ResearchOffer> completedResearches(const ClientUserData& user, ResearchCategoryType category);

/// How many of a category his rank allows; none when the category has nothing to show at all.
std::optional<int> countOffers(const ClientUserData& user, const PlayerResearch& research,
                               ResearchCategoryType category);
std::optional<int> countCompleted(const ClientUserData& user, ResearchCategoryType category);
/// The lowest rank at which a category has something to study; none when nothing of it is left.
std::optional<int> rankOfNextStudy(const PlayerResearch& research, ResearchCategoryType category);
/// Nothing is left of any.
bool isAllStudied(const PlayerResearch& research);
/// How many he could start now, one after the other; 0 while his scholars are busy.
int countFreeStudies(const ClientUserData& user, const PlayerResearch& research);
