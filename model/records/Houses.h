#pragma once

#include "base/Record.h"
#include "model/rules/AllianceEnums.h"

// clang-format off

/// One of the seven houses. Their order is that of the gods.
RECORD(House, Record,
    (int32_t, HouseID),
    (int32_t, Points),
    (int32_t, EpochPoints),
    (int32_t, RoundsWon),
    (int32_t, EpochsWon),
    (std::string, DuxName),
    (float, GloryMultiplier, 1),
    (int32_t, YesterdaysGlory))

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
