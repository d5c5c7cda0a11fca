#pragma once

#include "base/Record.h"
#include "model/rules/AllianceEnums.h"

// clang-format off

/// The result of a glory round, with the leaders of the house that won.
RECORD(GloryRoundEndMemberInfo, Record,
    (std::string, allianceName),
    (AlliancePositions, housePosition),
    (int64_t, userID),
    (int32_t, rank))

RECORD(GloryRoundEndInfo, Record,
    (std::vector<GloryRoundEndMemberInfo>, officers),
    (int32_t, houseID),
    (int32_t, gloryPoints),
    (int32_t, roundsWon),
    (int32_t, currentEpoch),
    (DateTime, date))
