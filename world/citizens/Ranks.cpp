#include "model/records/ResearchCalls.h"
#include "model/rules/RankUp.h"
#include "world/citizens/Population.h"
#include "world/citizens/Turn.h"

#include <algorithm>

/// They rise by a rank a week: in the cities up to where a person leads, in the senate up to where he has a chance. Who
/// has lived in a city for a week has built there.
void riseInRank(Turn& turn)
{
    constexpr int kHighestResident = 40, kHighestSenator = 200;
    Citizen& citizen = turn.citizen;
    if (citizen.rank >= (citizen.cityData[0].thisShardID > 0 ? kHighestResident : kHighestSenator)) return;
    turn.every(7, "rank", [&] {
        citizen.prestigeLevel += double(getRankupPrestigeCost(citizen.rank));
        const bool isSettled = std::ranges::count(citizen.fulfilledWishes, "rank", &FulfilledWish::name) > 0;
        if (City* city = turn.world.cities.findAwake(citizen.cityData[0].thisShardID); city && isSettled)
            buildOn(citizen, city->shard);
        return turn.ask(RankUpParams()).Success;
    });
}
