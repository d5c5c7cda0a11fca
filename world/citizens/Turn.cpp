/*
 * Gives simulated citizens their turns, in which the wishes run in order on one Turn and share its
 * limit of calls. takeTurns() goes through the citizens in a circle, but after a gap of an hour or
 * more it fills the owed list instead. takeMissedTurns() then empties that list city by city with
 * peaceful turns. Whoever is on the list gets no regular turn until removed from it.
 */
#include "world/citizens/Turn.h"

#include "base/Find.h"
#include "model/rules/GameSettings.h"
#include "world/citizens/Raids.h"
#include "world/citizens/Wishes.h"
#include "world/politics/Membership.h"

#include <algorithm>
#include <set>

namespace {

int64_t findHome(World& world, int64_t userID)
{
    const Citizen* citizen = world.citizens.read(userID);
    return citizen ? homeOf(*citizen) : -1;
}

void takeTurn(World& world, CallTable& calls, int64_t userID, bool isPeaceful)
{
    Citizen* citizen = world.citizens.find(userID);
    if (!citizen || hasLeft(*citizen)) return;
    world.bringUpToDate(*citizen);
    Turn turn(world, calls, *citizen, isPeaceful);
    for (const Wish wish : wishes()) wish(turn);
}

}

Turn::Turn(World& world, CallTable& calls, Citizen& citizen, bool isPeaceful)
    : world(world),
      citizen(citizen),
      m_calls(calls),
      m_isPeaceful(isPeaceful)
{
}

bool Turn::everyDays(int days, const char* wish, const std::function<bool()>& fulfil)
{
    const auto* last = findIn(citizen.fulfilledWishes, wish, &FulfilledWish::name);
    const DateTime now = world.now();
    // With `days` 1, a success at 10:00 blocks the wish until 10:00 on the next day. A failed
    // attempt isn't noted, so the next turn repeats it.
    if ((last && last->time + days * 24h > now) || !fulfil()) return false;
    put(citizen.fulfilledWishes, {{}, wish, now}, &FulfilledWish::name);
    return true;
}

bool Turn::representsCity() const
{
    const Place* city = world.places.find(homeOf(citizen));
    return city && highestResident(*city) == citizen.userID;
}

// Compares addresses, so the Turn must hold the world's own record of the citizen, not a copy.
bool Turn::representsNeighbours() const { return highestNeighbour(world, homeOf(citizen)) == &citizen; }

bool Turn::mayHarm(int64_t userID) const
{
    const Citizen* other = world.citizens.read(userID);
    // Simulated citizens and unknown IDs may be harmed even in a peaceful turn.
    if (!other || !isPerson(*other)) return true;
    const DateTime now = world.now();
    const bool hasJustReturned = world.clock.endOf(other->returnedAt, kFairTime) > now;
    // Time counts on while the server is down, so after a day nobody is harmed before the next login.
    return !m_isPeaceful && !hasJustReturned && other->rank >= kProtectionEndsAtRank && other->lastSeen + 24h >= now;
}

const Citizen* highestNeighbour(World& world, int64_t cityShardID)
{
    const Place city = world.places.stateOf(cityShardID);
    const Citizen* highest = nullptr;
    for (const ShardOccupancyData& resident : city.residents) {
        const Citizen* neighbour = world.citizens.readSimulated(resident.userID);
        // Only a strictly higher rank replaces the choice: of ranks 12, 15 and 15, the second
        // resident is returned.
        if (neighbour && (!highest || neighbour->rank > highest->rank)) highest = neighbour;
    }
    return highest;
}

void expectAnswer(World& world, int64_t userID)
{
    if (world.citizens.readSimulated(userID)) addOnce(world.simulatedCitizens.asked, userID);
}

void takeTurns(World& world, CallTable& calls, int64_t passedCycles)
{
    const std::vector<int64_t> citizenIDs = world.citizens.simulatedIDs();
    if (citizenIDs.empty()) return;
    std::vector<int64_t>& owed = world.simulatedCitizens.owed;
    if (passedCycles >= GameSettings::kCyclesPerHour) {
        // Only those with a city have something to make up for. The others would lose the day on which they may harm
        // players, since missed turns are peaceful.
        owed = allWhere(citizenIDs, [&world](int64_t userID) { return findHome(world, userID) > 0; });
    } else {
        continueRaids(world, calls);
        // After the last of 5 citizens the index is 5, which wraps to 0 here. This also keeps it
        // valid when there are fewer citizens than before.
        world.simulatedCitizens.nextTurn %= int32_t(citizenIDs.size());
        const auto giveTurn = [&](int64_t userID) {
            const bool isOwed = contains(owed, userID);  // then takeMissedTurns() gives the turn
            if (!isOwed) takeTurn(world, calls, userID, /*isPeaceful=*/false);
        };
        constexpr int64_t kCyclesToWrite = 9;
        std::vector<int64_t>& asked = world.simulatedCitizens.asked;
        // An early turn takes the place of the regular one when the update's ID is a multiple of
        // 9. It leaves nextTurn alone, so nobody in the circle is skipped.
        if (!asked.empty() && world.updateID() % kCyclesToWrite == 0) {
            const int64_t userID = asked.front();
            asked.erase(asked.begin());
            return giveTurn(userID);
        }
        giveTurn(citizenIDs[world.simulatedCitizens.nextTurn++]);
    }
}

bool isTurnMissedIn(World& world, int64_t shardID)
{
    return std::ranges::any_of(world.simulatedCitizens.owed,
                               [&](int64_t userID) { return findHome(world, userID) == shardID; });
}

bool takeMissedTurns(World& world, CallTable& calls)
{
    std::vector<int64_t>& owed = world.simulatedCitizens.owed;
    if (owed.empty() || world.hasEnded()) return false;
    Cities& cities = world.cities;
    // The server simulates a city in a thread before its citizens' turns. Tests and tools do it during the turn.
    const bool isServer = world.worlds.worksInSteps;
    const auto mustCatchUp = [&](int64_t city) { return isServer && cities.isBehind(city); };
    int64_t city = findHome(world, owed.front());
    if (!cities.awaited.empty()) {
        std::set<int64_t> homes;
        for (const int64_t userID : owed) homes.insert(findHome(world, userID));
        // Follows the order of the awaited cities, not that of the owed turns. While players wait
        // for cities, turns elsewhere are held back.
        const auto* ready = findWhere(
            cities.awaited, [&](int64_t awaited) { return homes.contains(awaited) && !mustCatchUp(awaited); });
        if (!ready) return false;
        city = *ready;
    } else if (mustCatchUp(city)) {
        // The turns stay owed, and a later call gives them once the city is no longer behind.
        cities.nextToSimulate = city;
        return false;
    }
    // Few, as players wait meanwhile, but more than one, as loading the city takes long, too.
    constexpr size_t kMaxAtOnce = 2;
    std::vector<int64_t> neighbours;
    for (const int64_t userID : owed)
        if (neighbours.size() < kMaxAtOnce && findHome(world, userID) == city) neighbours.push_back(userID);
    world.cities.restCitiesWokenBy([&] {
        for (const int64_t userID : neighbours) takeTurn(world, calls, userID, /*isPeaceful=*/true);
        // The finished turns must be erased before isTurnMissedIn() looks, or it would still find
        // them and the leader wouldn't be updated. Five owed turns in one city take three calls,
        // with 2, 2 and 1 turns, and only the last call updates the leader.
        std::erase_if(owed, [&](int64_t userID) { return contains(neighbours, userID); });
        if (city > 0 && !isTurnMissedIn(world, city)) updateCityLeader(world, city);
    });
    return true;
}
