#pragma once

#include "base/DateTime.h"
#include "model/layer/IPoint.h"

#include <cstdint>
#include <string>
#include <vector>

class ClientUserData;
struct Legion;
class Shard;

/// While somebody attacks the player's city, or his legion attacks another: how long that lasts, and for how long the
/// attackers can't be harmed. In a sacred space: how long the legion may stay. No lines in times of peace.
std::vector<std::string> battleTimerLines(const ClientUserData& user, const Shard& shard, int64_t gameTick);

/// How long nobody who lives in the city can strike those who have come to rob it; 0 as soon as one of them is open.
int64_t secondsOfShelter(const Shard& shard, int64_t gameTick);
/// What the attack is about, for whoever meets his first one. Empty when there is none.
std::string explainAttack(const ClientUserData& user, const Shard& shard, int64_t gameTick);
/// His legion attacks somebody here and has let its time pass: the city's forts and legions are beyond its reach.
bool hasHesitated(const ClientUserData& user, const Shard& shard, int64_t gameTick);
/// Another city of the player's that an enemy has entered to attack one of its suburbs; 0 = none.
int64_t findAttackElsewhere(const ClientUserData& user, int64_t shownShardID);
/// His legion that attacks somebody in a city at which he doesn't look; none while he leads all of them.
const Legion* findOwnAttackElsewhere(const ClientUserData& user, int64_t shownShardID);
/// The nearest attacker of his suburb; in another city, the forum that his own legion has come to beat, or the legion
/// itself once it has hesitated. Empty: none.
IPoint findFight(const ClientUserData& user, const Shard& shard, int64_t gameTick);
