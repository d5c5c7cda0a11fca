#pragma once

#include "model/rules/EconomyEnums.h"
#include "model/rules/Player.h"

#include <utility>
#include <vector>

/// Points and coins by their number among the goods, as a rank gives them; none that is 0.
using RankGifts = std::vector<std::pair<Commodities, int>>;

/// What reaching a rank is worth, if the stores have room.
RankGifts giftsOfRank(int rank, int epoch);
/// Of the next rank's gifts, what his stores would take now.
RankGifts giftsThatFit(RankGifts gifts, Player player);
/// What has truly come since `before`.
RankGifts giftsBetween(const Player& before, const Player& after, int coins);

/// What he can study from this rank on. The gods' own researches come with politics.
std::vector<Researches> researchesOpenedBy(int rank, ResearchList known);
struct UpcomingResearch {
    Researches research;
    int rank;
};
/// The next ones that higher ranks open, twelve at most.
std::vector<UpcomingResearch> upcomingResearches(int rank, ResearchList known);
