#pragma once

#include "model/rules/EconomyEnums.h"
#include "model/rules/Player.h"

#include <utility>
#include <vector>

/// The points and coins that a rank gives, by pseudo-commodity.
using RankGifts = std::vector<std::pair<Commodities, int>>;

/// Returns the gifts of a rank, regardless of the player's caps.
RankGifts giftsOfRank(int rank, int epoch);
/// Returns the part of `gifts` that the player's caps have room for at the next rank-up.
RankGifts giftsThatFit(RankGifts gifts, Player player);
/// Returns what the player has received between two states; without values of 0. `coins`: the coins received, as told
/// by the reply to the rank-up.
RankGifts giftsBetween(const Player& before, const Player& after, int coins);

/// The researches that a rank unlocks, without those `known` already. A god's research is only included if the player
/// can start it with the known ones.
std::vector<Researches> researchesOpenedBy(int rank, ResearchList known);
struct UpcomingResearch {
    Researches research;
    int rank;
};
/// The next researches that higher ranks unlock, twelve at most.
std::vector<UpcomingResearch> upcomingResearches(int rank, ResearchList known);
