#pragma once

#include "model/records/Cities.h"
#include "model/records/CommonReturnData.h"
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
    (std::vector<PlayerCityData>, cityData, std::vector<PlayerCityData>(5)),
    (std::vector<Legion>, legions),
    (TutorialStates, tutorialState, TutorialStates::NotActive),
    (int32_t, tutorialSectionsActivated, 3),
    (QTD, quests),
    (bool, hasNewMail),
    (int64_t, notificationFlags, std::numeric_limits<int64_t>::max()))
