#pragma once

#include "battle/Battle.h"
#include "model/records/Cities.h"
#include "model/records/CommonReturnData.h"
#include "model/records/Empire.h"
#include "model/records/Legions.h"
#include "model/records/Research.h"
#include "model/records/Users.h"
#include "model/rules/BattleEnums.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/CardEnums.h"
#include "model/rules/Player.h"
#include "model/rules/TutorialEnums.h"

#include <limits>

// clang-format off

/// A battle that he has begun, with all that decides it: nothing that changes meanwhile changes the battle. Until it
/// `ends`, whom he fights is held; then it is judged as it stands.
RECORD(BattleLock, Record,
    (int64_t, number),
    (int64_t, shardID),
    (int32_t, legionID),
    (int32_t, targetX),
    (int32_t, targetY),
    (int32_t, targetType),
    (BattleCostTypes, enemyType),
    (int64_t, defenderID),                 // a building, marker, legion or army, by the type …
    (int64_t, ownerID),                    // … and whose it is; 0 = barbarians
    (battle::BattleSetup, setup),          // both armies and the rules
    (std::vector<Cohort_FormationSetup>, defendingCohorts),  // of a legion, as they were
    (int32_t, defeatCount),                // prices go by these four
    (int32_t, points),                     // imperial points
    (int32_t, rank),
    (std::vector<InPlayAccountCard>, cards),
    (DateTime, ends, DateTime::maximum())) // a lesson of the guide's has time, and costs nothing when it breaks off

/// A battle that he has fought against another player.
RECORD(PlayerBattle, Record, (int64_t, userID), (DateTime, time), (bool, isLost))

/// A lost attack on a barbarian camp: for a day it makes the next one dearer.
RECORD(LostAttack, Record, (int64_t, shardID), (int32_t, buildingID), (DateTime, time))

/// One of his legions attacks a suburb.
RECORD(CityAttackUnderWay, Record, (int32_t, legionID), (DateTime, ends))

/// A card that was in play in a suburb which its owner has left. It goes on in his next one.
RECORD(KeptCard, Record, (int32_t, cityID), (Cards, card), (int32_t, data), (int64_t, millisecondsLeft))

/// What one of the other citizens has done, and when.
RECORD(FulfilledWish, Record, (std::string, name), (DateTime, time))

/// A player as the world keeps him, whole: it is stored as it stands.
RECORD(Citizen, Player,
    (int64_t, accountID),
    (Bytes, session),         // what his session's number is known by; empty = none
    (DateTime, lastSeen),     // when he last called
    (int64_t, restedWhenSeen),  // how long the world had rested by then, see Calendar
    (DateTime, pointsSince),  // until when his points have grown
    (int64_t, lastShardVisited, -1),
    (DateTime, movedIn),      // when he last got a forum: the next update of its city is the first that shows it
    (std::optional<BattleLock>, battleLock),  // the battle that he may fight
    (std::vector<PlayerBattle>, playerBattles),  // of the last day
    (std::vector<LostAttack>, lostAttacks),      // the same
    (std::vector<int32_t>, setOutHostile),       // legions on the march that were enemies of the place that they left
    (std::vector<CityAttackUnderWay>, cityAttacks),
    (DateTime, raidedUntil),    // glory, imperial points or goods were taken from him: others find less
    (DateTime, capturedUntil),  // a house was: nobody takes another one
    (DateTime, safeUntil),      // nobody attacks his suburb
    (int64_t, foughtBattle),  // that of the last one, and what he was told: the answer may be lost on its way
    (std::string, battleAnswer),
    (std::vector<Quest_Stage_Name>, completedQuests),
    (std::vector<FulfilledWish>, fulfilledWishes),
    (DateTime, lastResignation),  // from an office: the others pass him over for a while
    (std::vector<buildingTypes>, lostForums, std::vector<buildingTypes>(5)),  // by slot; each comes back with a city
    (std::vector<KeptCard>, keptCards),
    (std::vector<MessageEvent>, messageEvents),                               // for his next login
    (bool, isWelcomed),       // in his first city
    (bool, hasNewMail),
    (bool, hasNewReports),
    (bool, haveOthersTaken),                          // of his points, without a deed of his own
    (int32_t, newReportSections),  // a bit for each section that he has not looked into since
    (int64_t, notificationFlags, std::numeric_limits<int64_t>::max()))

// clang-format on

/// Somebody plays him. The others live in the world from its first day.
inline bool isPerson(const Citizen& citizen) { return citizen.accountID != 0 || !citizen.session.empty(); }
