/*
 * Works out which of the player's places barbarians or enemy legions threaten, and turns this into
 * advice. The facts come from `user.things.places` and from the player's own legions, and nothing
 * is stored here, so answers agree only if they are asked for with the same `now`. The texts build
 * on the helpers at the top: isGuarded() comes first, then explainMissingGuard(), and only then
 * the march of another legion. Durations use 0 for "none", and searches for a place use -1.
 */
#include "client/empire/PlacesInDanger.h"

#include "base/Find.h"
#include "client/Things.h"
#include "client/player/ClientUserData.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/texts/Battles.h"
#include "loc/texts/EmpireMap.h"
#include "model/actions/LegionOrders.h"
#include "model/empire/Reach.h"
#include "model/rules/Invasions.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>

namespace {

/// Returns the number of imperial points that the barbarians will take from an unguarded place.
int pointsInDanger(const Places& places, int64_t shardID)
{
    // Adds up all armies that threaten the place, since their losses count together: armies of 3
    // and 2 take 5 points.
    int points = 0;
    for (const ClientInvasionData& army : places.invasions)
        if (threatens(army, shardID)) points += army.NumberArmies;  // each army takes one
    return points;
}

/// Returns the number of imperial points that hold the place for its owner.
int pointsHeld(const Places& places, int64_t shardID) { return places.stateOf(shardID).captureIPs; }

// Hostile legions of the player don't count by themselves; the answer rests on `hasDefenders`,
// which describeLegionsAt() works out for this moment.
bool isGuarded(const ClientUserData& user, int64_t shardID, DateTime now)
{
    return describeLegionsAt(user.things.places, user.userID, user.Player::legions, shardID, now).hasDefenders;
}

/// Returns the time that the player's nearest unbeaten legion needs; 1s if it is there already, 0 if none can come.
DateTime::Duration timeOfMarchTo(const ClientUserData& user, int64_t shardID, DateTime now)
{
    // 0s means "none found yet" in the loop and "none can come" in the result. A legion that is
    // there already therefore counts as at least 1s.
    const Places& places = user.things.places;
    DateTime::Duration shortest{};
    for (const Legion& legion : user.Player::legions) {
        if (placeOf(legion) < 1 || !isAlive(legion)) continue;  // waits for the player's next suburb, or guards nothing
        const DateTime::Duration untilArrival = isMarching(legion, now) ? legion.arrivalTime - now : 0s;
        // The departure is checked for the time when the legion will be free, not for now, because
        // the answer may differ by then.
        const Moment departure{now + untilArrival, user.map(), user.settings()};
        const bool isThere = placeOf(legion) == shardID;
        // A legion whose place is this one needs no departure, so only the rest of its march
        // counts. Another one that arrives elsewhere in 600s and then needs 1200s to come here
        // counts as 1800s.
        if (!isThere && checkDeparture(legion, places, departure, shardID, /*asFriend=*/true) != kAccepted) continue;
        // A legion that marches elsewhere has to arrive there first.
        const DateTime::Duration time = isThere ? std::max<DateTime::Duration>(1s, untilArrival)
                                                : untilArrival + planMarch(places, user, legion, shardID).time;
        if (shortest == 0s || time < shortest) shortest = time;
    }
    return shortest;
}

/// Tells why a legion of the player at the place doesn't guard it. Empty if none is there, or if another one guards it.
std::string explainMissingGuard(const ClientUserData& user, int64_t shardID, DateTime now)
{
    // Both checks below fail for a guarded place, so the result is empty then too. A ruined fort
    // is named first, even if another legion is inside.
    if (hasOnlyBeatenGuard(user, shardID, now)) return Loc::EmpireMap::key_BeatenLegionGuardsNothing();
    const bool isInside = !ShardIdentifier::isPlayerShard(shardID) && hasLegionInsideButNoGuard(user, shardID, now);
    return isInside ? Loc::EmpireMap::key_LegionInsideGuardsNothing() : "";
}

// False if no strike lies ahead, and also if no legion can come, since timeOfMarchTo() is 0 then.
// With a strike in 30 minutes, a march of 40 minutes is too late, while one of exactly 30 is still
// in time.
bool arrivesTooLate(const ClientUserData& user, int64_t shardID, DateTime now)
{
    const DateTime::Duration timeLeft = timeUntilStrike(user, shardID, now);
    return timeLeft > 0s && timeOfMarchTo(user, shardID, now) > timeLeft;
}

}

// The army that will leave first wins; of two that leave at the same time, the one listed first.
// Armies that have struck already are skipped.
int64_t findThreatenedPlace(const ClientUserData& user, DateTime now)
{
    constexpr auto kWarningTime = 1h;  // time enough to send a legion
    const Places& places = user.things.places;
    const ClientInvasionData* first = nullptr;
    for (const ClientInvasionData& army : places.invasions)
        if (!hasStruck(army) && army.EndDate <= now + kWarningTime && (!first || endOfStay(army) < endOfStay(*first)) &&
            user.cities.isUserShard(places.ownerOf(army.DestShard)) && !isGuarded(user, army.DestShard, now))
            first = &army;
    return first ? first->DestShard : -1;
}

// A stay with less than a second left is passed over, so a strike that is due doesn't hide a later
// one: with -5s, 600s and 300s left, the result is 300s.
DateTime::Duration timeUntilStrike(const ClientUserData& user, int64_t shardID, DateTime now)
{
    DateTime::Duration shortest{};
    for (const ClientInvasionData& army : user.things.places.invasions) {
        if (!threatens(army, shardID)) continue;
        const DateTime::Duration timeLeft = endOfStay(army) - now;
        if (timeLeft >= 1s && (shortest == 0s || timeLeft < shortest)) shortest = timeLeft;
    }
    return shortest;
}

bool hasLegionInsideButNoGuard(const ClientUserData& user, int64_t shardID, DateTime now)
{
    return hasLegionIn(user, shardID) && !isGuarded(user, shardID, now);
}

bool hasBeatenLegionAt(const ClientUserData& user, int64_t shardID, bool isHostile, DateTime now)
{
    return std::ranges::any_of(user.Player::legions, [=](const Legion& legion) {
        return legion.hostile == isHostile && !isAlive(legion) && Places::standsAt(legion, shardID, now);
    });
}

bool hasOnlyBeatenGuard(const ClientUserData& user, int64_t shardID, DateTime now)
{
    return hasBeatenLegionAt(user, shardID, /*isHostile=*/false, now) && !isGuarded(user, shardID, now);
}

std::string adviseOnGuard(const ClientUserData& user, int64_t shardID, DateTime now)
{
    // This has to come first: explainMissingGuard() is empty for a guarded place as well, and the
    // player would be told to send a legion.
    if (isGuarded(user, shardID, now)) return Loc::EmpireMap::key_GuardHoldsThePlace();
    const std::string reason = explainMissingGuard(user, shardID, now);
    return reason.empty() ? Loc::EmpireMap::key_SendLegionAsFriend() : reason;
}

std::string explainSiege(const ClientUserData& user, int64_t shardID, DateTime now)
{
    // A legion that is there but doesn't guard is the nearer remedy, so its reason replaces the
    // general advice for a city or a place.
    const std::string reason = explainMissingGuard(user, shardID, now);
    if (!reason.empty()) return reason;
    return ShardIdentifier::isPlayerShard(shardID) ? Loc::Battles::key_GuardYourCity()
                                                   : Loc::Battles::key_HoldYourPlace();
}

std::string describeThreat(const ClientUserData& user, int64_t shardID, DateTime now)
{
    using namespace Loc::EmpireMap;
    std::string help = adviseOnGuard(user, shardID, now);
    if (isGuarded(user, shardID, now)) return help;
    const Places& places = user.things.places;
    // Exactly 1s means that a legion is at the place already, and 0s that none can come. In both
    // cases the text from adviseOnGuard() stays.
    const DateTime::Duration march = timeOfMarchTo(user, shardID, now);
    if (march > 1s && explainMissingGuard(user, shardID, now).empty())  // a legion is on its way or could come
        help = fill(arrivesTooLate(user, shardID, now) ? key_TooFarToHelp() : key_InTimeToHelp(),
                    {FormatTimeFromSeconds(march / 1s, kInSentence)});
    // If the place holds 5 points and the armies take 4, both numbers go before the advice. If
    // they take 5 or more, the advice stands alone.
    const int held = pointsHeld(places, shardID);
    const int lost = pointsInDanger(places, shardID);
    if (lost >= held) return help;  // the place itself will be lost, not only points
    return fill(key_PointsHoldThePlace(),
                {FormatNumberToStringWithCommas(lost), FormatNumberToStringWithCommas(held)}) +
           " " + help;
}

// Doesn't tell a guarded place from an unguarded one, because explainMissingGuard() is empty for
// both; isGuarded() has to be asked separately.
bool shouldAdviseGuard(const ClientUserData& user, int64_t shardID, DateTime now)
{
    const Places& places = user.things.places;
    const bool mayBeLost = pointsInDanger(places, shardID) >= pointsHeld(places, shardID);
    // For a legion that is there already, describeThreat() has better advice: to lead it out or to repair its fort.
    return mayBeLost && !arrivesTooLate(user, shardID, now) && explainMissingGuard(user, shardID, now).empty();
}

std::string describeStrike(const ClientUserData& user, int64_t shardID, DateTime now)
{
    const DateTime::Duration timeLeft = timeUntilStrike(user, shardID, now);
    return timeLeft > 0s
               ? fill(Loc::EmpireMap::key_BarbariansStrikeIn(), {FormatTimeFromSeconds(timeLeft / 1s, kInSentence)})
               : "";
}

int64_t findBesiegedPlace(const ClientUserData& user, DateTime now)
{
    const Places& places = user.things.places;
    for (const Legion& legion : places.legions) {
        const int64_t place = legion.destShard;
        // A hostile legion only makes the place worth a look; isBesieged() decides. The first
        // match in the list is returned, not the most urgent one.
        if (legion.hostile && user.cities.isUserShard(places.ownerOf(place))) {
            if (describeLegionsAt(places, user.userID, user.Player::legions, place, now).isBesieged()) return place;
        }
    }
    return -1;
}

Barbarians barbariansAt(const Places& places, int64_t shardID, DateTime now)
{
    Barbarians barbarians = Barbarians::None;
    for (const ClientInvasionData& army : places.invasions) {
        if (!Places::standsAt(army, shardID, now)) continue;
        // One army that has yet to strike outweighs all others, whatever their order. HaveStruck
        // thus means that every army standing here has struck.
        if (!hasStruck(army)) return Barbarians::AboutToStrike;
        barbarians = Barbarians::HaveStruck;
    }
    return barbarians;
}

std::string describeLoot(const Places& places, int64_t shardID, DateTime now)
{
    return barbariansAt(places, shardID, now) == Barbarians::HaveStruck ? Loc::Battles::key_SpoilsAfterRaid() : "";
}
