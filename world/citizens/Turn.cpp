#include "world/citizens/Turn.h"

#include "model/rules/GameSettings.h"
#include "world/citizens/Wishes.h"

#include <algorithm>
#include <set>

namespace {

constexpr int kRankOfGrownUps = 20;

int64_t homeOf(World& world, int64_t userID)
{
    const Citizen* citizen = world.citizens.read(userID);
    return citizen ? citizen->cityData[0].thisShardID : -1;
}

void take(World& world, CallTable& calls, int64_t userID, bool isPeaceful)
{
    Citizen* citizen = world.citizens.find(userID);
    if (!citizen) return;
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

void Turn::every(int days, const char* wish, const std::function<bool()>& fulfil)
{
    auto last = std::ranges::find(citizen.fulfilledWishes, wish, &FulfilledWish::name);
    const DateTime now = world.now();
    if (last != citizen.fulfilledWishes.end() && last->time + days * 24h > now) return;
    if (!fulfil()) return;
    last = std::ranges::find(citizen.fulfilledWishes, wish, &FulfilledWish::name);
    (last != citizen.fulfilledWishes.end() ? *last : citizen.fulfilledWishes.emplace_back()) = {{}, wish, now};
}

bool Turn::speaksForCity() const
{
    const Place* city = world.places.find(citizen.cityData[0].thisShardID);
    return city && !city->residents.empty() &&
           std::ranges::max_element(city->residents, {}, &ShardOccupancyData::rank)->userID == citizen.userID;
}

bool Turn::mayHarm(int64_t userID) const
{
    const Citizen* other = world.citizens.read(userID);
    if (!other || !isPerson(*other)) return true;
    return !m_isPeaceful && other->rank >= kRankOfGrownUps && other->lastSeen + 24h >= world.now();
}

void takeTurns(World& world, CallTable& calls, int64_t cycles)
{
    const std::vector<int64_t> others = world.citizens.others();
    if (others.empty()) return;
    std::vector<int64_t>& owed = world.others.owed;
    if (cycles >= GameSettings::kCyclesPerHour) {
        owed = others;
    } else {
        world.others.nextTurn %= int32_t(others.size());
        const int64_t next = others[size_t(world.others.nextTurn++)];
        if (std::ranges::find(owed, next) == owed.end()) take(world, calls, next, false);
    }
}

bool isTurnOwedIn(World& world, int64_t shardID)
{
    return std::ranges::any_of(world.others.owed, [&](int64_t userID) { return homeOf(world, userID) == shardID; });
}

bool makeUpForTurns(World& world, CallTable& calls)
{
    constexpr size_t kAtOnce = 4;  // as many as live in a city
    std::vector<int64_t>& owed = world.others.owed;
    if (owed.empty() || world.hasEnded()) return false;
    Cities& cities = world.cities;
    const auto mustLiveOn = [&](int64_t city) { return world.worlds.goesInSteps && cities.isBehind(city); };
    int64_t city = homeOf(world, owed.front());
    if (!cities.awaited.empty()) {
        std::set<int64_t> homes;
        for (const int64_t userID : owed) homes.insert(homeOf(world, userID));
        const auto ready = std::ranges::find_if(
            cities.awaited, [&](int64_t awaited) { return homes.contains(awaited) && !mustLiveOn(awaited); });
        if (ready == cities.awaited.end()) return false;
        city = *ready;
    } else if (mustLiveOn(city)) {
        cities.next = city;
        return false;
    }
    std::vector<int64_t> neighbours;
    std::erase_if(owed, [&](int64_t userID) {
        const bool isNow = neighbours.size() < kAtOnce && homeOf(world, userID) == city;
        if (isNow) neighbours.push_back(userID);
        return isNow;
    });
    world.cities.letRestAfter([&] {
        for (const int64_t userID : neighbours) take(world, calls, userID, true);
    });
    return true;
}
