#pragma once

#include "base/Enum.h"
#include "base/Record.h"

// clang-format off

/// A legion that has come to the city can be beaten on the empire map. In the suburb it can be beaten on the city's map.
ENUM(RaidStages, Planned, ComingToCity, InSuburb, GoingBack)
/// How the attack on the forum has ended.
ENUM(RaidResults, None, Robbed, Repelled)

/// A raid on a player's suburb by a simulated citizen who lives in no city.
RECORD(Raid, Record,
    (int64_t, raiderID),
    (int32_t, legionID),
    (int64_t, targetID),
    (int64_t, cityID),
    (int64_t, campID),       // the place from which the legion came, and to which it returns
    (RaidStages, stage),
    (bool, hasMetFriend),    // of the target, who strikes when the city's turn ends
    (DateTime, nextStep),
    (RaidResults, result))

/// The state of the simulated citizens.
RECORD(SimulatedCitizens, Record,
    (int32_t, number),             // how many there have been
    (int32_t, nextTurn),           // the index of the citizen whose turn is next
    (std::vector<int64_t>, owed),  // those with a turn to make up for after an absence of the server
    (std::vector<int64_t>, asked), // those to whom players have written, in the order of their answers
    (std::vector<Raid>, raids))
