#include "model/records/ResearchCalls.h"
#include "model/rules/RankUp.h"
#include "world/citizens/Population.h"
#include "world/citizens/Turn.h"

#include <algorithm>

/// Raises the citizen by one rank a week: residents up to a rank at which players can still lead the city, senators up
/// to one at which players have a chance. From the second rise on, residents whose suburb is still new extend it.
void riseInRank(Turn& turn)
{
    constexpr const char* kWish = "rank";
    constexpr int kHighestResident = 40;
    constexpr int kHighestSenator = 200;
    Citizen& citizen = turn.citizen;
    const bool isResident = citizen.cityData[0].thisShardID > 0;
    if (citizen.rank >= (isResident ? kHighestResident : kHighestSenator)) return;
    turn.everyDays(7, kWish, [&] {
        citizen.prestigeLevel += double(getRankupPrestigeCost(citizen.rank));
        const bool hasRisenBefore = std::ranges::count(citizen.fulfilledWishes, kWish, &FulfilledWish::name) > 0;
        if (City* city = turn.world.cities.findAwake(citizen.cityData[0].thisShardID); city && hasRisenBefore)
            extendSuburb(citizen, city->shard);
        return turn.call(RankUpParams()).Success;
    });
}
