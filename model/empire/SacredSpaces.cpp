/*
 * Keeps the rules for visits to sacred spaces: whether a legion may enter, which lane it gets, and
 * when it has to be out again. `checkSacredSpace` tests the player's own limits before it looks
 * for a lane, so a player who must wait gets that error even if the space is full as well.
 */
#include "model/empire/SacredSpaces.h"

#include "base/Find.h"
#include "model/rules/Belongings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>

using namespace GameSettings;

int findFreeLane(const Places& places, int64_t shardID)
{
    const Place place = places.stateOf(shardID);
    // An empty list means that all lanes are free, so the first is returned rather than "none".
    return place.lanes.empty() ? 0 : indexIn(place.lanes, kFreeLane);  // empty until a legion has been there
}

int countLanesInUse(const Place& place)
{
    return int(
        std::ranges::count_if(place.lanes, [](int32_t lane) { return lane != kFreeLane && lane != kUsedUpLane; }));
}

int countUsedUpLanes(const Place& place) { return int(std::ranges::count(place.lanes, kUsedUpLane)); }

DateTime nextSacredSpaceVisit(const Player& player)
{
    return player.lastSacredSpaceExit + SACRED_SPACES_REENTRY_PERIOD_HOURS * 1h;
}

bool isInSacredSpace(const Player& player)
{
    return std::ranges::any_of(
        player.legions, [](const Legion& legion) { return ShardIdentifier::isSacredSpaceShard(legion.currentShard); });
}

ErrorCodes checkSacredSpace(const Player& player, const Places& places, int64_t shardID, DateTime now)
{
    using enum ErrorCodes;
    if (isInSacredSpace(player) || now < nextSacredSpaceVisit(player))
        return ERROR_CODE_MOVE_LEGION__SACRED_SPACES_ATTACK_TOO_SOON;
    return findFreeLane(places, shardID) < 0 ? ERROR_CODE_MOVE_LEGION__SACRED_SPACES_NO_SPACE : kAccepted;
}

bool hasToLeave(const Player& player, int64_t shardID, DateTime soon)
{
    // A default expiry date means that no time limit is set, and must not pass for one that
    // expired long ago.
    const bool isInSacredSpace =
        ShardIdentifier::isSacredSpaceShard(shardID) && player.sacredSpaceExpiryDate != DateTime();
    if (isInSacredSpace && player.sacredSpaceExpiryDate <= soon) return true;
    // A notice for any of the player's cities counts, whatever `shardID` is.
    return std::ranges::any_of(player.cityData, [soon](const PlayerCityData& suburb) {
        return hasEvictionNotice(suburb) && suburb.evictionNoticeTime <= soon;
    });
}

std::chrono::hours timeInSacredSpace(int provinceLevel)
{
    // The settings call the homeland "mainland".
    const int hours =
        provinceLevel <= kHomeland ? SACRED_SPACES_KICK_TIMER_HOURS_MAINLAND : SACRED_SPACES_KICK_TIMER_HOURS_INNER;
    return hours * 1h;
}
