#pragma once

#include "base/Record.h"
#include "model/rules/ResearchEnums.h"

#include <string>
#include <vector>

class ClientUserData;
class PlayerResearch;

// clang-format off

/// A research that runs or waits, or room for one that could wait.
RECORD(PlannedResearch, Record,
    (int64_t, id),         // in the queue; below 0: a free place, or the one that runs
    (int32_t, research),   // of Researches; 0: a free place
    (std::string, numeral),
    (std::string, name),
    (std::string, sprite), // the panel knows the pictures
    (int32_t, level),      // that it leads to
    (std::string, note),   // the same in words
    (std::string, time),   // it takes
    (DateTime, start),
    (DateTime, end),
    (double, seconds),     // from start to end
    (bool, isNextFree),
    (bool, isLast))

// clang-format on

/// What the scholars are at, and what comes after it.
struct ResearchPlan {
    PlannedResearch running;             // `research` 0: nothing
    std::vector<PlannedResearch> queue;  // as many places as his card has, those that are taken first
};
ResearchPlan planResearch(const ClientUserData& user, const PlayerResearch& research);
