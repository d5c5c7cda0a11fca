#pragma once

#include "base/Record.h"
#include "model/rules/ResearchEnums.h"

#include <string>
#include <vector>

class ClientUserData;
class PlayerResearch;

// clang-format off

/// The current research, a queued one, or a free place in the queue.
RECORD(PlannedResearch, Record,
    (int64_t, id),           // ID within the queue; below 0 = a free place, or the current research
    (int32_t, research),     // value of Researches; 0 = a free place
    (std::string, numeral),  // the place in the order: "I" is the current research, "II" the first queued one
    (std::string, name),
    (std::string, sprite),  // set by the panel
    (int32_t, level),       // the level that the research leads to
    (std::string, note),    // the level as a text
    (std::string, time),    // the duration as a text
    (DateTime, start),
    (DateTime, end),
    (double, seconds),   // the whole duration
    (bool, isNextFree),  // the first free place
    (bool, isLast))      // the last queued research

// clang-format on

/// The current research. `research` is 0 if there is none.
PlannedResearch runningResearch(const ClientUserData& user, const PlayerResearch& research);

/// The current research and the queue.
struct ResearchPlan {
    PlannedResearch running;
    std::vector<PlannedResearch> queue;  // all places that the player has, occupied ones first
    DateTime end;                        // when the next research can begin
};
ResearchPlan planResearch(const ClientUserData& user, const PlayerResearch& research);
