#include "base/Find.h"
#include "world/citizens/Turn.h"
#include "world/maker/CityMaker.h"

#include <algorithm>

/// Builds a little every day, until the citizen's suburb suits the rank.
void buildInSuburb(Turn& turn)
{
    constexpr const char* kWish = "works";
    constexpr int kWorksADay = 4;
    constexpr int64_t kMaxDays = 30;
    const Citizen& citizen = turn.citizen;
    const int64_t home = homeOf(citizen);
    if (home < 1) return;
    const auto* last = findIn(citizen.fulfilledWishes, kWish, &FulfilledWish::name);
    const int days = last ? int(std::clamp<int64_t>((turn.world.now() - last->time) / 24h, 1, kMaxDays)) : 1;
    turn.everyDays(1, kWish, [&] {
        City* city = turn.world.city(home);
        if (!city) return false;  // it isn't founded yet
        // Works that the citizen has begun on earlier days are finished.
        const int epoch = days == 1 ? turn.world.settings().currentEpoch : 0;
        growSuburb(city->shard, city->shard.findUserForum(citizen.userID), citizen.rank,
                   {.most = days * kWorksADay, .epoch = epoch});
        return true;
    });
}
