#pragma once

#include "battle/Battle.h"
#include "model/records/Cities.h"
#include "model/records/CommonReturnData.h"
#include "model/records/Empire.h"
#include "model/records/Legions.h"
#include "model/records/Research.h"
#include "model/records/Users.h"
#include "model/rules/BattleEnums.h"
#include "model/rules/Belongings.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/CardEnums.h"
#include "model/rules/Player.h"
#include "model/rules/TutorialEnums.h"

// clang-format off

/// A battle that the player has begun. It holds everything that decides its outcome, so later changes don't matter.
/// If the client hasn't sent the player's moves by `ends`, the battle is lost.
RECORD(BattleLock, Record,
    (int64_t, number),
    (int64_t, shardID),
    (int32_t, legionID),
    (int32_t, targetX),
    (int32_t, targetY),
    (int32_t, targetType),
    (BattleCostTypes, enemyType),
    (int64_t, defenderID),                                   // of a building, marker, legion or army; see enemyType
    (int64_t, ownerID),                                      // the defender's owner; 0 = barbarians
    (battle::BattleSetup, setup),                            // both armies and the rules
    (std::vector<Cohort_FormationSetup>, defendingCohorts),  // of a legion, at the start
    (int32_t, defeatCount),                                  // it, `rank` and `cards` decide the price in coins
    (int32_t, points),                                       // the price in imperial points
    (int32_t, rank),
    (std::vector<InPlayAccountCard>, cards),
    (DateTime, heldUntil),  // until then no other player can attack the enemy
    (bool, isShared),       // neither side is locked: other players can attack both at the same time
    (bool, isConfirmed),    // the client has received the battle, so the player can fight it
    // The guide's lessons have no time limit and cost nothing when they are broken off.
    (DateTime, ends, DateTime::maximum()))

/// A battle that the player has fought against another player.
RECORD(PlayerBattle, Record, (int64_t, userID), (DateTime, time), (bool, isLost))

/// A lost attack on a barbarian camp. It makes the next one more expensive for a day.
RECORD(LostAttack, Record, (int64_t, shardID), (int32_t, buildingID), (DateTime, time))

/// Barbarians that no other player could attack during the player's battle, and when the battle began.
RECORD(HeldEnemy, Record, (BattleCostTypes, type), (int64_t, shardID), (int64_t, id), (DateTime, time))

/// An attack on a suburb by one of the player's legions. `price` is paid back if the target leaves the city.
RECORD(CityAttackUnderWay, Record, (int32_t, legionID), (DateTime, ends), (int32_t, price), (bool, hasFought))

/// A card that was in play when its player left a suburb. It continues in the next one.
RECORD(KeptCard, Record, (int32_t, cityID), (Cards, card), (int32_t, data), (int64_t, millisecondsLeft))

/// A city of which the player has given up the lead, and when.
RECORD(CityResignation, Record, (int64_t, shardID), (DateTime, time))

/// Something that the player has done for one of the own cities, and when.
RECORD(CityService, Record, (int64_t, shardID), (DateTime, time))

/// What one of the simulated citizens has done, and when.
RECORD(FulfilledWish, Record, (std::string, name), (DateTime, time))

/// The simulated neighbours who matter to a player, and what they have last done. See world/citizens/Companions.h.
RECORD(Companions, Record,
    (int64_t, friendID),
    (int64_t, rivalID),
    (DateTime, lastLetter),       // from the friend or the alliance
    (DateTime, lastRequest),      // of the friend; unset = none yet
    (bool, isHelpAwaited),        // by the friend
    (DateTime, friendHelpsUntil),
    (DateTime, friendStruck),               // raiders in the player's suburb
    (bool, isRivalAhead),                   // in rank, as the rival has last said
    (DateTime, rivalSpoke),                 // about the ranks; unset = never
    (int32_t, allianceID),                  // the last one that has welcomed the player
    (std::vector<std::string>, lastTexts))  // for each occasion the last one that the player could read

/// A player's complete record, as it is stored.
RECORD(Citizen, Player,
    (int64_t, accountID),       // 0 = none, as for simulated citizens
    (Bytes, session),           // the hash of the session's number; empty = none
    (DateTime, lastSeen),       // the time of the last call
    (DateTime, returnedAt),     // from the last absence of some days
    (DateTime, leftAt),         // when a simulated citizen stopped playing; unset for all others
    (DateTime, pointsSince),    // points have been added up to this time
    (int64_t, lastShardVisited, -1),
    // When the player last got a forum. The city's next update is the first to show it.
    (DateTime, movedIn),
    (std::optional<BattleLock>, battleLock),     // the battle that the player may fight now
    (std::vector<PlayerBattle>, playerBattles),  // of the last day
    (std::vector<LostAttack>, lostAttacks),      // of the last day
    (std::vector<HeldEnemy>, heldEnemies),       // of the last hour, unless the player has won
    (std::vector<int32_t>, setOutHostile),       // IDs of marching legions that were enemies of the place they left
    (std::vector<CityAttackUnderWay>, cityAttacks),
    (DateTime, raidedUntil),    // after a raid: others can take less glory, imperial points and goods until then
    (DateTime, capturedUntil),  // after the loss of a house: no other can be captured until then
    (DateTime, safeUntil),      // no suburb can be attacked until then
    (std::vector<DateTime>, suburbsSafeUntil, std::vector<DateTime>(kMaxCities)),  // the same for one, by its `cityID`
    // When raiders next think of the player; DateTime() = not decided yet, maximum = when the player returns.
    (DateTime, nextRaid),
    (int64_t, lastRaider),
    // When a new player who has only looked around loses the suburb, if others need the plot; maximum = never.
    (DateTime, plotKeptUntil, DateTime::maximum()),
    (int64_t, foughtBattle),      // the last battle's number
    (std::string, battleAnswer),  // the reply to it, which is sent again if it didn't arrive
    (std::vector<Quest_Stage_Name>, completedQuests),
    (std::vector<FulfilledWish>, fulfilledWishes),  // of a simulated citizen
    // Places on the empire map, and glory, that the player has won for a city within the last two weeks.
    (std::vector<CityService>, cityServices),
    (DateTime, challengedAt),  // when a simulated senator last attacked or displaced the player
    (Companions, companions),
    // From offices in the alliance and its god's house, and from those in cities; see kPauseAfterResignation.
    (DateTime, lastResignation),
    (std::vector<CityResignation>, cityResignations),
    // Forums of lost cities, by the city's index in `cityData`. The next city at this index gets the forum back.
    (std::vector<buildingTypes>, lostForums, std::vector<buildingTypes>(kMaxCities)),
    (std::vector<int32_t>, lostForumSeconds, std::vector<int32_t>(kMaxCities)),  // until their upgrades are complete
    (std::vector<KeptCard>, keptCards),
    (DateTime, owesSenateSince),                 // the first bill that couldn't be paid; unset = owes nothing
    (std::vector<MessageEvent>, messageEvents),  // for the next login
    (int32_t, numToldEvents),                    // how many of them the last login's reply contained
    (bool, isWelcomed),                          // by the first city's residents
    (bool, hasNewMail),
    (bool, hasNewReports),
    (bool, haveBalancesChanged),   // without a call of the player; the next reply tells the client to ask for them
    (bool, haveCardsChanged),      // the same for the cards in play
    (int32_t, newReportSections),  // a bit for each section with unread reports
    (int64_t, notificationFlags, NotificationStates::kAllFlags))

// clang-format on

/// Returns whether the citizen is played by a person. The others are simulated. Players in tests may have only a
/// session, and no account.
inline bool isPerson(const Citizen& citizen) { return citizen.accountID != 0 || !citizen.session.empty(); }

/// Returns whether a simulated citizen has stopped playing, as some players do.
inline bool hasLeft(const Citizen& citizen) { return citizen.leftAt != DateTime(); }

/// So long simulated citizens don't vote for a player who has resigned from an office.
constexpr auto kPauseAfterResignation = 7 * 24h;
