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

/// The army that holds a barbarian camp, once a player has fought it.
RECORD(CampArmy, Record,
    (int64_t, shardID),
    (int32_t, buildingID),
    (Bytes, army),          // as calls carry it
    (int32_t, defeatCount)) // how often it has beaten him

/// Barbarians whose camp he has taken; they gather elsewhere.
RECORD(BeatenCamp, Record,
    (int64_t, shardID),
    (int32_t, x),
    (int32_t, y),
    (int32_t, level),
    (DateTime, comesBack))

/// What he has locked to fight against, and what the lock told him that it costs.
RECORD(BattleLock, Record,
    (int64_t, number),
    (int64_t, shardID),
    (int32_t, buildingID),
    (int32_t, legionID),
    (int32_t, price))

/// A player as the world keeps him, whole: it is stored as it stands.
RECORD(Citizen, Player,
    (int64_t, accountID),
    (int64_t, sessionID),
    (std::string, userName),
    (DateTime, pointsSince),  // until when his points have grown
    (int64_t, lastShardVisited, -1),
    (std::vector<PlayerCityData>, cityData, std::vector<PlayerCityData>(5)),
    (std::vector<Legion>, legions),
    (std::vector<CampArmy>, campArmies),
    (std::vector<BeatenCamp>, beatenCamps),
    (std::vector<int64_t>, explorerHomes),  // the city of each one
    (std::vector<Explorer>, explorers),     // parties that are out
    (int64_t, lastExplorerID),
    (std::optional<BattleLock>, battleLock),  // the battle that he may fight
    (int64_t, foughtBattle),  // that of the last one, and what he was told: the answer may be lost on its way
    (std::string, battleAnswer),
    (std::vector<ResearchQueueItem>, researchQueue),
    (int64_t, lastQueueID),
    (Researches, currentResearch),
    (DateTime, researchEndTime, DateTime::maximum()),
    (int32_t, numCompletedResearches),
    (std::vector<UserConnectionInfo>, contacts),
    (TutorialStates, tutorialState, TutorialStates::NotActive),
    (int32_t, tutorialSectionsActivated, 3),
    (QTD, quests),
    (std::optional<Bytes>, shield),  // his own design
    (TStats, stats),  // which screens he has seen
    (bool, hasNewMail),
    (bool, hasNewReports),
    (int32_t, newReportSections),  // a bit for each section that he has not looked into since
    (int64_t, notificationFlags, std::numeric_limits<int64_t>::max()))
