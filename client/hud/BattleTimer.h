#pragma once

#include "base/DateTime.h"
#include "model/layer/IPoint.h"

#include <cstdint>
#include <string>
#include <vector>

class ClientUserData;
struct Places;
struct Legion;
class Shard;

/// While somebody attacks the player's city, or his legion attacks another: how long that lasts, and for how long the
/// attackers can't be harmed. In a sacred space: how long the legion may stay. No lines in times of peace.
std::vector<std::string> battleTimerLines(const ClientUserData& user, const Shard& shard, int64_t gameTick);

/// How long nobody who lives in the city can strike those who have come to rob it; 0 as soon as one of them is open.
int64_t secondsUntilStrike(const Shard& shard, int64_t gameTick);
/// What the attack is about, for whoever meets his first one. Empty when there is none.
std::string explainAttack(const ClientUserData& user, const Shard& shard, int64_t gameTick);
/// His legion attacks somebody here and has let its time pass: the city's forts and legions are beyond its reach.
bool hasHesitated(const ClientUserData& user, const Shard& shard, int64_t gameTick);
/// Another city of the player's that an enemy has entered to attack one of its suburbs; 0 = none.
int64_t findAttackElsewhere(const ClientUserData& user, int64_t shownShardID);
/// His legion that attacks somebody in a city at which he doesn't look; none while he leads all of them.
const Legion* findOwnAttackElsewhere(const ClientUserData& user, int64_t shownShardID);
/// A place of one of his cities that barbarians have come to take, or will reach within the hour; 0 = none.
int64_t findThreatenedPlace(const ClientUserData& user, DateTime now);
/// What the place loses to them, and whether one of his legions can still prevent that.
std::string tellHelpFor(const ClientUserData& user, int64_t shardID, DateTime now);
/// Until they strike there; 0 = nobody does, or it is about to happen.
int64_t secondsUntilStrike(const ClientUserData& user, int64_t shardID, DateTime now);
/// That they strike there, and in how long. Empty when it is about to happen.
std::string tellStrike(const ClientUserData& user, int64_t shardID, DateTime now);
/// A place of one of his cities before which enemy legions stand and no friend does: they may take it; 0 = none.
int64_t findBesiegedPlace(const ClientUserData& user, DateTime now);
/// That a threat to a place of his city is over, with room for its name. Empty while it lasts; a report tells of a
/// loss.
std::string tellFate(const ClientUserData& user, int64_t shardID);
/// The nearest attacker of his suburb; in another city, the forum that his own legion has come to beat, or the legion
/// itself once it has hesitated. Empty: none.
IPoint findFight(const ClientUserData& user, const Shard& shard, int64_t gameTick);
