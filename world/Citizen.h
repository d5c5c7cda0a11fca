#pragma once

#include "model/records/Cities.h"
#include "model/records/CommonReturnData.h"
#include "model/records/Empire.h"
#include "model/records/Legions.h"
#include "model/records/Research.h"
#include "model/records/Users.h"
#include "model/rules/Player.h"
#include "model/rules/TutorialEnums.h"

#include <limits>

// clang-format off

/// A player as the world keeps him, whole: it is stored as it stands.
RECORD(Citizen, Player,
    (int64_t, accountID),
    (int64_t, sessionID),
    (std::string, userName),
    (DateTime, pointsSince),  // until when his points have grown
    (int64_t, lastShardVisited, -1),
    (int64_t, lockedBattle),  // the number of the battle that he may fight; 0 = none
    (int64_t, foughtBattle),  // that of the last one, and what he was told: the answer may be lost on its way
    (std::string, battleAnswer),
    (bool, hasNewMail),
    (bool, hasNewReports),
    (int32_t, newReportSections),  // a bit for each section that he has not looked into since
    (int64_t, notificationFlags, std::numeric_limits<int64_t>::max()))
