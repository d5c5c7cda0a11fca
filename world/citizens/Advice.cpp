/*
 * Works out which occasions for advice apply to a player at the moment. listAdvice() looks at the
 * player's home city, asks one function per occasion and keeps the occasions that have a subject;
 * an empty text means that there is nothing to advise. The helpers in the unnamed namespace put
 * the advised action to its own check(), so that players aren't told to do what would be refused.
 * findLeaderWithinReach() compares votes instead.
 */
#include "world/citizens/Advice.h"

#include "base/Find.h"
#include "model/actions/CityPolitics.h"
#include "model/actions/DonateGloryToHouse.h"
#include "model/actions/LegionOrders.h"
#include "model/actions/StartResearch.h"
#include "model/actions/TownClaims.h"
#include "model/city/Council.h"
#include "model/city/Glory.h"
#include "model/empire/Reach.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchOrder.h"
#include "world/citizens/Council.h"
#include "world/citizens/Occasions.h"
#include "world/citizens/Turn.h"
#include "world/empire/Territory.h"

#include <algorithm>

namespace {

/// Returns the name of a simulated neighbour whom the player can evict for absence; "" = none.
std::string findIdleNeighbour(World& world, const Shard& city, const Citizen& person)
{
    for (const ShardResources& slot : city.getResidents()) {
        const Citizen* neighbour = world.citizens.read(slot.SR8_UserID());
        const CityLeaderActionParams eviction{
            .action = CityLeaderActions::KickInactive, .slotID = slot.ID, .targetUserID = slot.SR8_UserID()};
        // The order is checked as if the player gave it now. The first resident who passes is
        // named, in the order of the slots.
        if (neighbour && !isPerson(*neighbour) &&
            CityLeaderAction::check(city, person, world.moment(), eviction) == kAccepted)
            return neighbour->userName;
    }
    return {};
}

/// Returns the name of a free place that the player can claim with a legion that can set out now; "" = none.
std::string findFreePlace(const World& world, const Shard& city, const Citizen& person)
{
    const int64_t home = city.ShardID;
    const std::vector<int64_t> places = listFreePlaces(world, home);
    // Takes the first place that passes. The legions below are tested for this one only.
    const auto* place = findWhere(places, [&](int64_t placeID) { return canClaimNow(world, person, home, placeID); });
    // Dereferences `place`, so it may run only when one was found. The && in the return statement
    // sees to that.
    const auto canSetOut = [&](const Legion& legion) {
        if (legion.homeShard != home || !isAlive(legion)) return false;
        // A legion in the city needs two permissions, to leave the city and to depart for the
        // place. One that is outside already is checked for the march alone.
        if (isInCity(legion))
            return LeaveCity::check(city, person, LeaveCity::orderTo(legion.currentShardEntityID)) == kAccepted &&
                   checkDeparture(legion, world.places, world.moment(), *place, /*asFriend=*/false) == kAccepted;
        const MoveLegionParams march{.legionID = legion.legionID, .targetShardID = *place, .asFriend = false};
        return !legion.hostile && MoveLegion::check(person, world.places, world.moment(), march) == kAccepted;
    };
    return place && std::ranges::any_of(person.legions, canSetOut) ? nameOfPlace(world, *place) : "";
}

/// Returns whether the player leads a city with much glory, and can send it to the own house.
bool canSendGlory(const World& world, const Shard& city, const Citizen& person)
{
    const SenateGods house = world.alliances.houseOfPlayer(person.userID);
    const auto ownSlot = city.getUserShardResources(person.userID);
    if (house == SenateGods::none || !ownSlot || !ownSlot->SR1_Status_IsLeader()) return false;
    // Much means at least half of the cap. Doubling the glory avoids the rounding of a division:
    // with a cap of 501, 251 is enough, but 250 is not.
    return world.places.stateOf(city.ShardID).glory * 2 >= getGloryCap(city) &&
           DonateGloryToHouse::check(city, person, world.places, world.alliances, world.moment(),
                                     orderToDeliver(city.ShardID, house)) == kAccepted;
}

/// Returns whether one of the player's latest ranks has opened a research that the player can begin.
bool isResearchNew(const World& world, const Citizen& person)
{
    constexpr int kLatestRanks = 5;
    // At rank 12, only researches that require rank 8 or higher count as new. Level 0 leaves out
    // those that the player has already.
    return std::ranges::any_of(getResearchOrder(person.rank, person.researches), [&](Researches research) {
        return getResearchLevel(person.researches, research) == 0 &&
               getResearchRankRequired(person.researches, research) > person.rank - kLatestRanks &&
               StartResearch::check(person, world.moment(), {.researchType = research}) == kAccepted;
    });
}

}

std::string nameOfAdvice(const std::string& occasion, const Citizen& person)
{
    // The subject isn't part of the name: "FriendOnIdle to 7" stays the same whichever neighbour
    // is idle.
    return occasion + " to " + std::to_string(person.userID);
}

std::vector<Advice> listAdvice(const Turn& turn, const Citizen& person)
{
    World& world = turn.world;
    const City* city = world.cities.read(homeOf(person));
    // Without a readable home city there is no advice at all, not even about research, which
    // doesn't depend on the city.
    if (!city) return {};
    std::vector<Advice> advice;
    const auto add = [&](const char* occasion, const std::string& subject) {
        if (!subject.empty()) advice.push_back({occasion, subject});
    };
    const auto leader = findLeaderWithinReach(turn, city->shard, person);
    add("FriendOnIdle", findIdleNeighbour(world, city->shard, person));
    add("FriendOnPlace", findFreePlace(world, city->shard, person));
    add("FriendOnVotes", leader ? leader->SR80_Username() : "");
    add("FriendOnGlory", canSendGlory(world, city->shard, person) ? person.userName : "");
    add("FriendOnRank", isResearchNew(world, person) ? std::to_string(person.rank) : "");
    return advice;
}

std::optional<const ShardResources> findLeaderWithinReach(const Turn& turn, const Shard& city, const Citizen& person)
{
    const auto leader = getCityLeader(city);
    const auto own = city.getUserShardResources(person.userID);
    // The leader must be neither the player nor the citizen whose turn it is. This also
    // establishes that both slots exist, so the next condition has to test it before it reads
    // their votes.
    const bool isOther = leader && own && leader->ID != own->ID && leader->SR8_UserID() != turn.citizen.userID;
    // The player needs more than half of the leader's votes: against 50 votes, 26 are enough and
    // 25 are not. If both have none, the leader isn't within reach.
    const bool isWithinReach = isOther && person.rank >= GameSettings::CITY_VOTE_MIN_RANK &&
                               own->SR2_CurrentVotes() * 2 > leader->SR2_CurrentVotes();
    return isWithinReach ? leader : std::nullopt;
}
