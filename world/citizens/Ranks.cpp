#include "base/Find.h"
#include "model/records/ResearchCalls.h"
#include "model/rules/RankUp.h"
#include "world/citizens/Companions.h"
#include "world/citizens/Population.h"
#include "world/citizens/Standing.h"
#include "world/citizens/Turn.h"
#include "world/players/Progress.h"

#include <algorithm>
#include <cstdlib>

/// Returns the rank to which a senator rises quickly who competes with a player, and 0 for other citizens. Each of
/// these few is ahead for some weeks and then behind, as strong players would otherwise meet nobody else in the
/// ranking.
static int rankOfCompetitor(World& world, const Citizen& citizen)
{
    constexpr int kOneIn = 6;  // senators
    constexpr int kDays = 28;  // until a competitor is ahead again
    constexpr int kMaxLead = 7;
    if (homeOf(citizen) > 0 || world.plan.isIsland() || citizen.userID % kOneIn != 0) return 0;
    const int64_t number = citizen.userID / kOneIn;
    // Competitors keep their player when others with low ranks join.
    const auto order = [=](const Citizen& player) { return uint32_t(uint64_t(player.userID + number) * 0x9E37'79B9); };
    const Citizen* chosen = nullptr;
    world.citizens.forEach([&](const Citizen& other) {
        if (isPerson(other) && (!chosen || order(other) < order(*chosen))) chosen = &other;
    });
    if (!chosen) return 0;
    const auto day = int((world.now().day() + number * 5) % kDays);
    const int lead = kMaxLead - std::abs(day - kDays / 2);  // rises by a rank a day, then falls
    return chosen->rank + lead;
}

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
    career.firstRank =
        std::max({career.firstRank, rankOfCompanion(turn.world, citizen), rankOfCompetitor(turn.world, citizen)});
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
