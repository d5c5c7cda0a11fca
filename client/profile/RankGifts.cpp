/*
 * Works out what a rank-up brings, both points and coins and newly opened researches. The amounts
 * come either from the rules of the rank or from comparing two states of a player. giftsThatFit()
 * joins the two by granting a rank-up to a copy of the player and measuring the difference, so the
 * caps are applied by the same rule code as a real rank-up.
 */
#include "client/profile/RankGifts.h"

#include "base/Find.h"
#include "model/actions/RankUp.h"
#include "model/rules/GameSettings.h"
#include "model/rules/RankUp.h"
#include "model/rules/ResearchOrder.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>
#include <cmath>

using enum Commodities;

RankGifts giftsOfRank(int rank, int epoch)
{
    return {{fakeRelocationPoints, getRelocationPointsFromRank(rank, epoch)},
            {fakeCommandPoints, int(GameSettings::CommandPointsIncreasePerRank)},
            {fakeCoin, GetDenariiUnlockedForRankUp(rank)},
            {fakeReserchPoints, GetResearchPointsUnlockedForRankUp(rank)},
            {fakeTacticalPoints, int(GameSettings::TacticalPointsIncreasePerRank)}};
}

RankGifts giftsBetween(const Player& before, const Player& after, int coins)
{
    const auto increase = [](double from, double to) { return int(std::lround(to - from)); };
    RankGifts gifts{{fakeCommandPoints, increase(before.commandPoints(), after.commandPoints())},
                    {fakeCoin, coins},
                    {fakeRelocationPoints, increase(before.relocationPoints, after.relocationPoints)},
                    {fakeReserchPoints, after.researchPoints - before.researchPoints},
                    {fakeTacticalPoints, increase(before.tacticalPoints(), after.tacticalPoints())}};
    // Drops decreases as well as zeros.
    std::erase_if(gifts, [](const auto& gift) { return gift.second < 1; });
    return gifts;
}

RankGifts giftsThatFit(RankGifts gifts, Player player)
{
    const Player before = player;
    RankUp_ReturnData reply;
    RankUp::grant(player, reply);  // changes only this copy of the player
    const RankGifts received = giftsBetween(before, player, reply.coinsAdded);
    // The incoming amounts are overwritten, not capped. A kind that the trial rank-up didn't raise
    // stays in the list with 0, so the caller keeps its entries and their order.
    for (auto& [kind, amount] : gifts) {
        const auto* gift = findIn(received, kind, &RankGifts::value_type::first);
        amount = gift ? gift->second : 0;
    }
    return gifts;
}

std::vector<Researches> researchesOpenedBy(int rank, ResearchList known)
{
    std::vector<Researches> opened = GetUnlockedResearchesAtRank(rank);
    const std::vector<Researches> offered = getResearchOrder(rank, known);
    // Only gods' researches are checked against the offered ones; others stay even if they can't
    // be started yet.
    std::erase_if(opened, [&](Researches research) {
        return getResearchGroup(research) == ResearchGroups::Gods && !contains(offered, research);
    });
    constexpr Researches kPolitics = Researches::Senate_Politics;  // GetUnlockedResearchesAtRank() leaves it out
    if (rank == getRankNeededForNextResearch({}, kPolitics)) opened.push_back(kPolitics);
    // Runs last so that it also removes politics if already known.
    std::erase_if(opened, [&](Researches research) { return getResearchLevel(known, research) > 0; });
    return opened;
}

std::vector<UpcomingResearch> upcomingResearches(int rank, ResearchList known)
{
    constexpr size_t kMaxShown = 12;
    std::vector<UpcomingResearch> upcoming;
    const int last = GetHighestRankNeededFromAllResearches();
    constexpr int kFirstRank = 1;  // players begin with it
    // Ranks 0 and 1 both start the search at 2.
    for (int next = std::max(rank, kFirstRank) + 1; next <= last && upcoming.size() < kMaxShown; ++next)
        for (const Researches research : researchesOpenedBy(next, known))
            if (upcoming.size() < kMaxShown) upcoming.push_back({research, next});
    return upcoming;
}
