#include "world/citizens/Turn.h"

#include "world/citizens/Wishes.h"

#include <algorithm>

namespace {

constexpr int secondsOfADay = 86'400;
constexpr int ticksOfAnHour = 360;
constexpr int rankOfGrownUps = 20;
constexpr size_t mostAwakeCities = 30;  // more than a megabyte each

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

void Turn::every(double days, const char* wish, const std::function<bool()>& fulfil)
{
    auto last = std::ranges::find(citizen.fulfilledWishes, wish, &FulfilledWish::name);
    const DateTime now = world.now();
    if (last != citizen.fulfilledWishes.end() && last->time.plusSeconds(int64_t(days * secondsOfADay)) > now) return;
    if (!fulfil()) return;
    last = std::ranges::find(citizen.fulfilledWishes, wish, &FulfilledWish::name);
    (last != citizen.fulfilledWishes.end() ? *last : citizen.fulfilledWishes.emplace_back()) = {{}, wish, now};
}

bool Turn::speaksForHisCity() const
{
    const Place* city = world.places.find(citizen.cityData[0].thisShardID);
    return city && !city->residents.empty() &&
           std::ranges::max_element(city->residents, {}, &ShardOccupancyData::rank)->userID == citizen.userID;
}

bool Turn::mayHarm(int64_t userID) const
{
    const Citizen* other = world.citizens.read(userID);
    if (!other || !isPerson(*other)) return true;
    return !m_isPeaceful && other->rank >= rankOfGrownUps && other->lastSeen.plusSeconds(secondsOfADay) >= world.now();
}

void takeTurns(World& world, CallTable& calls, int64_t ticks)
{
    const std::vector<int64_t> others = world.citizens.others();
    if (others.empty()) return;
    if (ticks >= ticksOfAnHour) {
        for (size_t i = 0; i < others.size(); ++i) {
            take(world, calls, others[i], true);
            if (i % mostAwakeCities == 0) world.saveChanges(), world.cities.letRestAgain();
        }
    } else {
        world.others.nextTurn %= int32_t(others.size());
        take(world, calls, others[size_t(world.others.nextTurn++)], false);
    }
}
