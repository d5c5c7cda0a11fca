#pragma once

#include "base/Record.h"
#include "model/rules/AllianceEnums.h"

// clang-format off

/// A leader of the house that won a glory round.
RECORD(GloryRoundEndMemberInfo, Record,
    (std::string, allianceName),
    (AlliancePositions, housePosition),
    (int64_t, userID),
    (int32_t, rank))

/// The result of a glory round.
RECORD(GloryRoundEndInfo, Record,
    (std::vector<GloryRoundEndMemberInfo>, officers),
    (int32_t, houseID),  // the house that won
    (int32_t, gloryPoints),
    (int32_t, roundsWon),
    (int32_t, currentEpoch),
    (DateTime, date))
