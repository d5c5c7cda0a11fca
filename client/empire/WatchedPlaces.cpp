/*
 * Compares two snapshots of the watched places and puts the differences into words. describeNews()
 * sets the old snapshot aside, has observe() take a new one and passes the places found in both to
 * describeChange(). A place that is new to the snapshot or has dropped out of it gives no news, so
 * the first call is silent.
 */
#include "client/empire/WatchedPlaces.h"

#include "base/Find.h"
#include "client/Things.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "loc/Markup.h"
#include "loc/texts/Battles.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"

#include <utility>

using namespace ShardIdentifier;

std::map<int32_t, WatchedPlaces::PlaceState> WatchedPlaces::observe(const ClientUserData& user, DateTime now)
{
    const Places& places = user.things.places;
    // A snapshot taken now would record places without their true owners, and the next one could
    // report captures that never happened. An empty one keeps the next call silent.
    if (places.places.empty()) return {};  // the owners aren't known yet
    std::map<int32_t, PlaceState> states;
    // Refills all fields except `hasOwnLegion`, so a second legion still marching to a place
    // doesn't clear the flag that the first has set.
    const auto watch = [&](int64_t shardID) -> PlaceState& {
        PlaceState& state = states[getXYID(shardID)];
        state.shardID = shardID;
        state.ownerShardID = places.ownerOf(shardID);
        state.barbarians = barbariansAt(places, shardID, now);
        state.isOfOwnCity = user.cities.isUserShard(state.ownerShardID);
        return state;
    };
    for (const Place& place : places.places)
        if (user.cities.isUserShard(place.ownerShardID)) watch(place.shardID);
    for (const Legion& legion : user.Player::legions)
        if (!isInCity(legion) && isOnEmpireMap(legion) && !isPlayerShard(legion.destShard)) {
            PlaceState& state = watch(legion.destShard);
            if (Places::standsAt(legion, legion.destShard, now)) state.hasOwnLegion = true;
        }
    return states;
}

/// Returns a text with placeholders for the place's name and for the city that has captured it.
std::string WatchedPlaces::describeChange(const PlaceState& before, const PlaceState& now)
{
    using namespace Loc::Battles;
    // A new owner outweighs a change of the barbarians, so a place gives at most one sentence per
    // call.
    if (before.ownerShardID != now.ownerShardID) {
        if (now.isOfOwnCity) return key_YourCityTookPlace();
        if (before.isOfOwnCity) return {};
        if (now.ownerShardID > 0) return key_CityTookPlace();
        return now.barbarians != Barbarians::None ? key_BarbariansTookPlace() : "";
    }
    if (before.barbarians == now.barbarians) return {};
    switch (now.barbarians) {
    case Barbarians::None:
        if (now.hasOwnLegion) return key_BarbariansHaveGone();
        return now.ownerShardID > 0 ? key_PlaceIsSafe() : "";
    // Holding out is reported only if the threat was seen before; a change straight from None says
    // nothing.
    case Barbarians::HaveStruck:
        return before.barbarians == Barbarians::AboutToStrike && now.ownerShardID > 0 ? key_PlaceHasHeld() : "";
    case Barbarians::AboutToStrike:  // the screen always shows threats to the player's own unguarded places
        // The legion must have stood there in both snapshots. If it has only just arrived, the
        // barbarians haven't come to it.
        return now.hasOwnLegion && before.hasOwnLegion ? key_BarbariansReachLegion() : "";
    }
    return {};
}

// Without an earlier state, the next describeNews() records the place silently; comparison resumes
// with the call after that.
void WatchedPlaces::forget(int64_t shardID) { m_known.erase(getXYID(shardID)); }

std::vector<std::string> WatchedPlaces::describeNews(const ClientUserData& user, const EmpireVillages& empire,
                                                     DateTime now)
{
    const std::map<int32_t, PlaceState> before = std::move(m_known);
    m_known = observe(user, now);
    std::vector<std::string> news;
    for (const auto& [place, state] : m_known)
        if (const PlaceState* earlier = findIn(before, place))
            if (const std::string change = describeChange(*earlier, state); !change.empty())
                news.push_back(fill(change, {empire.nameOf(state.shardID), empire.nameOf(state.ownerShardID)}));
    return news;
}
