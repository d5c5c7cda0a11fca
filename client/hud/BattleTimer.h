#pragma once

#include "base/DateTime.h"
#include "model/layer/IPoint.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

class ClientUserData;
class Shard;
struct Legion;

/// The lines about an attack on the player's city, or by the player's legion: how long it lasts, and for how long the
/// attackers are invulnerable. In a sacred space: how long the legion can stay. Empty without an attack.
std::vector<std::string> battleTimerLines(const ClientUserData& user, const Shard& shard, int64_t gameTick);

/// Returns whether the player's legion attacks a resident of this city whose forum it can still beat.
bool canStrikeForum(const ClientUserData& user, const Shard& shard, int64_t gameTick);

/// Returns the player's legion that attacks a resident of this city; nullptr without one. Of several, it is the one
/// that has most time left, as the player has just brought it or fought with it.
const Legion* findAttackingLegion(const ClientUserData& user, const Shard& shard);

/// Returns for how long the city's residents can't strike the attacker on this tile.
int64_t secondsOfInvulnerability(const Shard& shard, IPoint tile, int64_t gameTick);
/// Explains an attack, or the task in a sacred space, to a player who sees one for the first time. If only neighbours
/// of the player are attacked, the text is just "Go there". Empty in others' cities unless the player attacks there.
std::string explainAttack(const ClientUserData& user, const Shard& shard, int64_t gameTick);
/// Returns whether this legion of the player has let its time to attack a resident pass, so that it can't attack the
/// city's forts and legions any more. A legion that is being attacked can always strike back.
bool isTimeToAttackOver(const Legion& legion, const Shard& shard, int64_t gameTick);
/// Tells for how long the legion can still attack the city's forts and legions, or that its time has passed. Empty if
/// it attacks nobody here, or is being attacked itself.
std::string describeTimeToAttack(const Legion& legion, const Shard& shard, int64_t gameTick);
/// Returns another city of the player that an enemy has entered to attack a suburb; -1 = none.
int64_t findAttackElsewhere(const ClientUserData& user, int64_t shownShardID);
/// Returns the player's legion that attacks another player in a city that isn't displayed; nullptr without one.
const Legion* findOwnAttackElsewhere(const ClientUserData& user, int64_t shownShardID);
/// Returns the nearest attacker of the player's suburb, or of a neighbour: if possible, one who can be struck. In
/// another city, returns the forum that the player's legion has to defeat, or the legion itself once its time has
/// passed.
std::optional<IPoint> findFight(const ClientUserData& user, const Shard& shard, int64_t gameTick);
