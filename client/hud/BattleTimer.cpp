#include "client/hud/BattleTimer.h"

#include "base/Find.h"
#include "client/Things.h"
#include "client/empire/MovementRules.h"
#include "client/player/ClientUserData.h"
#include "client/world/GameTick.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/Battles.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/city/PlayerInSlot.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/layer/Directions.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/ShardLayout.h"
#include "model/shard/Tiles.h"

#include <algorithm>
#include <climits>
#include <utility>

namespace {

// A resident's slot has two game ticks about an attack: until SR5_Under_Attack_Attackable_Timeout the attackers can
// strike and are invulnerable themselves; SR5_Under_Attack_Timeout is the end of the whole attack. Raiders leave the
// first turn to the city, until SR5_Under_Attack_Cooldown.

/// Returns the slot of the resident who has to defend against attackers: the player in a city of the player's own,
/// elsewhere the resident whom the player's legion attacks.
std::optional<const ShardResources> findDefender(const Shard& shard, const ClientUserData& user)
{
    if (const auto ownSlot = shard.getUserShardResources(user.userID)) return ownSlot;
    const Legion* legion = findAttackingLegion(user, shard);
    return legion ? slotUnderAttack(shard, *legion) : std::nullopt;
}

/// Returns whether the player's legion has entered the city to attack, but the city's data doesn't show it yet.
bool isEntering(const Shard& shard, const ClientUserData& user)
{
    const Legion* legion = findAttackingLegion(user, shard);
    return legion && !findMarker(shard, *legion);
}

/// Returns whether the player's legion in a sacred space has defeated all enemies in its lane.
bool isLaneCleared(const Shard& shard, const ClientUserData& user)
{
    const auto marker = user.legions.markerIn(shard);
    return marker && countBarbHutsInZone(shard, getLimitedZone(shard, tileOf(*marker))) == 0;
}

/// Returns whether an enemy in the city has attacked a legion of the player. This legion can strike back at once, while
/// all others have to wait until the enemy is vulnerable.
bool canStrikeBack(const Shard& shard, const ClientUserData& user)
{
    const auto isAttacked = [&](const Legion& legion) {
        if (legion.currentShard != shard.ShardID || !isAlive(legion)) return false;
        return std::ranges::any_of(shard.entities(), [&](const EPtr& entity) {
            return isPvPBattle(shard, markedLegionID(entity), legion.legionID);
        });
    };
    return std::ranges::any_of(user.Player::legions, isAttacked);
}

/// Names the neighbours under attack. Those whom the player can help now come first.
std::vector<std::string> listAttackedNeighbours(const Shard& shard, const ClientUserData& user, int64_t gameTick)
{
    std::vector<std::string> lines;
    std::vector<std::string> others;
    for (const ShardResources& neighbour : shard.getResidents()) {
        if (secondsUntil(neighbour.SR5_Under_Attack_Timeout(), gameTick) < 1) continue;
        std::vector<std::string>& list = neighbour.isAttackersTurn(gameTick) ? others : lines;
        list.push_back(fill(Loc::Battles::key_NeighbourUnderAttack(), {escaped(neighbour.SR80_Username())}));
    }
    if (lines.empty() && others.empty()) return {};
    const bool isLegionAttacked = canStrikeBack(shard, user);
    if (!lines.empty() && !isLegionAttacked) lines.push_back(Loc::Battles::key_AttackerCanBeStruck());
    append(lines, others);
    if (isLegionAttacked) lines.push_back(Loc::Battles::key_AttackedLegionCanStrike());
    return lines;
}

}

bool canStrikeForum(const ClientUserData& user, const Shard& shard, int64_t gameTick)
{
    const auto defender = findDefender(shard, user);
    return defender && defender->isAttackersTurn(gameTick) && !shard.isHomeOf(user.userID);
}

std::vector<std::string> battleTimerLines(const ClientUserData& user, const Shard& shard, int64_t gameTick)
{
    using namespace Loc::General;
    if (isEntering(shard, user)) return {Loc::Battles::key_LegionMarchesIn()};
    std::vector<std::string> lines;
    const auto add = [&lines](const std::string& label, int64_t seconds) {
        if (seconds > 0) lines.push_back(label + " " + FormatTimeFromSeconds(seconds, kClock));
    };
    const bool isHome = shard.isHomeOf(user.userID);
    const auto defender = findDefender(shard, user);
    const int64_t secondsInvulnerable =
        defender ? secondsUntil(defender->SR5_Under_Attack_Attackable_Timeout(), gameTick) : 0;
    const int64_t secondsLeft = defender ? secondsUntil(defender->SR5_Under_Attack_Timeout(), gameTick) : 0;
    const bool canStillAttack = defender && defender->isAttackersTurn(gameTick);
    std::vector<std::string> heading;  // what happens, or what the player should do
    if (isHome && secondsLeft > 0) heading = {Loc::Battles::key_SuburbUnderAttack()};
    else if (!isHome && canStillAttack)
        heading = {fill(Loc::Battles::key_BeatTheForum(), {escaped(defender->SR80_Username())})};
    if (secondsLeft > 0 && (isHome || !canStillAttack) && canStrikeBack(shard, user)) {
        lines.push_back(Loc::Battles::key_AttackedLegionCanStrike());
    } else {
        add(isHome ? key_AttackerInvulnerable() : key_AttackableTimeout(), secondsInvulnerable);
        if (!canStillAttack && secondsLeft > 0)
            lines.push_back(isHome ? Loc::Battles::key_AttackerCanBeStruck() : Loc::Battles::key_CityStrikesBack());
    }
    const bool isSacred = ShardIdentifier::isSacredSpaceShard(shard.ShardID);
    if (isSacred && isLaneCleared(shard, user)) heading = {Loc::Battles::key_LaneIsCleared()};
    const int64_t secondsUntilAttack =
        isHome && secondsLeft > 0 ? secondsUntil(defender->SR5_Under_Attack_Cooldown(), gameTick) : 0;
    if (isSacred) add(key_TimeRemaining(), getSacredSpaceExpiryTimeLeftInSeconds(user));
    else if (secondsUntilAttack > 0) add(Loc::Battles::key_ForumIsAttackedIn(), secondsUntilAttack);
    else add(key_AttackTimeLeft(), secondsLeft);
    lines.insert(lines.begin(), heading.begin(), heading.end());
    return isHome && lines.empty() ? listAttackedNeighbours(shard, user, gameTick) : lines;
}

const Legion* findAttackingLegion(const ClientUserData& user, const Shard& shard)
{
    const Legion* latest = nullptr;
    int64_t latestEnd = 0;
    for (const Legion& legion : user.Player::legions) {
        if (legion.currentShard != shard.ShardID || !isAttackingCity(legion)) continue;
        const auto target = slotUnderAttack(shard, legion);
        const int64_t end = target ? target->SR5_Under_Attack_Attackable_Timeout() : 0;
        if (latest && end <= latestEnd) continue;
        latest = &legion;
        latestEnd = end;
    }
    return latest;
}

int64_t secondsOfInvulnerability(const Shard& shard, IPoint tile, int64_t gameTick)
{
    // Attackers can't leave the suburb that they attack.
    const PlayerID attackedPlayer = shard.getPlayerOfZone(getLimitedZone(shard, tile));
    const auto attacked = shard.getPlayerSlot(attackedPlayer);
    if (!attacked || !attacked->isUnderAttack()) return 0;
    return std::max<int64_t>(0, secondsUntil(attacked->SR5_Under_Attack_Attackable_Timeout(), gameTick));
}

std::string explainAttack(const ClientUserData& user, const Shard& shard, int64_t gameTick)
{
    if (ShardIdentifier::isSacredSpaceShard(shard.ShardID))
        return isLaneCleared(shard, user) ? Loc::Battles::key_LeaveTheLane() : Loc::Battles::key_ClearTheLane();
    if (const auto ownSlot = shard.getUserShardResources(user.userID))
        return ownSlot->isUnderAttack()
                   ? Loc::Battles::key_YourSuburbIsAttacked()
                   : Loc::Tooltips::key_ViewingReportGoToTitle();  // "Go there": a neighbour is attacked
    const auto defender = findDefender(shard, user);
    if (!defender || !defender->isUnderAttack()) return {};
    return isTimeToAttackOver(*findAttackingLegion(user, shard), shard, gameTick)
               ? Loc::Battles::key_YouHesitatedTooLong()
               : fill(Loc::Battles::key_YouAttackASuburb(), {escaped(defender->SR80_Username())});
}

static bool isBeingAttacked(const Legion& legion, const Shard& shard)
{
    const auto marker = findMarker(shard, legion);
    return marker && secondsLocked(*marker) > 0;
}

bool isTimeToAttackOver(const Legion& legion, const Shard& shard, int64_t gameTick)
{
    const auto target = slotUnderAttack(shard, legion);
    return target && target->isUnderAttack() && !target->isAttackersTurn(gameTick) && !isBeingAttacked(legion, shard);
}

std::string describeTimeToAttack(const Legion& legion, const Shard& shard, int64_t gameTick)
{
    if (!findMarker(shard, legion) || isBeingAttacked(legion, shard)) return {};
    if (isTimeToAttackOver(legion, shard, gameTick)) return Loc::Battles::key_CityStrikesBack();
    const auto target = slotUnderAttack(shard, legion);
    const int64_t seconds = target ? secondsUntil(target->SR5_Under_Attack_Attackable_Timeout(), gameTick) : 0;
    if (seconds < 1) return {};
    return Loc::General::key_AttackableTimeout() + " " + FormatTimeFromSeconds(seconds, kClock);
}

int64_t findAttackElsewhere(const ClientUserData& user, int64_t shownShardID)
{
    // In the empire's file, the `startShard` of a legion inside a city is the city if it attacks a resident there.
    for (const Legion& legion : user.things.places.legions)
        if (!isOnEmpireMap(legion) && legion.UserID != user.userID && legion.startShard != shownShardID &&
            user.cities.isUserShard(legion.startShard))
            return legion.startShard;
    return -1;
}

const Legion* findOwnAttackElsewhere(const ClientUserData& user, int64_t shownShardID)
{
    return findWhere(user.Player::legions, [&](const Legion& legion) {
        return isAttackingCity(legion) && isInCity(legion) && legion.currentShard != shownShardID;
    });
}

std::optional<IPoint> findFight(const ClientUserData& user, const Shard& shard, int64_t gameTick)
{
    const auto forum = shard.getUserForum(user.userID);
    if (!forum) {
        if (ShardIdentifier::isSacredSpaceShard(shard.ShardID)) {  // the box tells about the legion's visit
            const auto marker = user.legions.markerIn(shard);
            return marker ? std::optional(tileOf(*marker)) : std::nullopt;
        }
        const Legion* legion = findAttackingLegion(user, shard);
        if (!legion) return {};
        const auto marker = findMarker(shard, *legion);
        if (marker && isTimeToAttackOver(*legion, shard, gameTick)) return tileOf(*marker);
        const auto attackedForum = shard.getPlayerForum(attackedResident(*legion));
        return attackedForum ? std::optional(tileOf(*attackedForum)) : std::nullopt;
    }
    const std::vector<EPtr> attackers = allWhere(
        shard.entities(), [&](const EPtr& entity) { return isLegion(entity) && isEnemyOfCity(shard, entity); });
    const bool defendsOthers = !shard.getUserShardResources(user.userID)->isUnderAttack();
    // A player who can help a neighbour is led to an attacker who can be struck.
    const EPtr* nearest = findNearest(attackers, std::pair(true, INT_MAX), [&](const EPtr& attacker) {
        const bool mustWait = defendsOthers && secondsOfInvulnerability(shard, tileOf(attacker), gameTick) > 0;
        return std::pair(mustWait, getDistToTarget(tileOf(attacker), tileOf(*forum)));
    });
    return nearest ? std::optional(tileOf(*nearest)) : std::nullopt;
}
