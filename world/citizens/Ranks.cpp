#include "base/Find.h"
#include "model/records/ResearchCalls.h"
#include "model/rules/RankUp.h"
#include "world/citizens/Companions.h"
#include "world/citizens/Population.h"
#include "world/citizens/Standing.h"
#include "world/citizens/Turn.h"
#include "world/players/Progress.h"

#include <algorithm>

/// Raises the citizen by the ranks that are due.
void riseInRank(Turn& turn)
{
    constexpr const char* kRise = "rank";
    constexpr int kMaxAtOnce = 5;
    constexpr auto kLongestDelay = 31 * 24h;  // covers a month away; earlier versions kept many back for longer
    Citizen& citizen = turn.citizen;
    const DateTime now = turn.world.now();
    if (!contains(citizen.fulfilledWishes, kRise, &FulfilledWish::name))
        citizen.fulfilledWishes.push_back({{}, kRise, now});  // the first rank begins now
    Career career = careerOf(turn.world, citizen);
    career.firstRank = std::max(career.firstRank, rankOfCompanion(turn.world, citizen));
    career.highestRank = std::max(career.highestRank, career.firstRank);
    for (int rise = 0; rise < kMaxAtOnce && citizen.rank < career.highestRank; ++rise) {
        const DateTime end = findIn(citizen.fulfilledWishes, kRise, &FulfilledWish::name)->time +
                             timeInRank(career, citizen.userID, citizen.rank);
        if (end > now) return;
        const DateTime due = std::max(end, now - kLongestDelay);
        citizen.prestigeLevel = getRankupPrestigeCost(citizen.rank);
        if (!turn.call(RankUpParams()).Success) return;
        findIn(citizen.fulfilledWishes, kRise, &FulfilledWish::name)->time = due;
        study(citizen);
        copyRankAndAbilities(turn.world, citizen);
    }
}
