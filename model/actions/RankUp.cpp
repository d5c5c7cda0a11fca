#include "model/actions/RankUp.h"

#include "model/rules/CommandPoints.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Production.h"
#include "model/rules/RankUp.h"
#include "model/rules/Relocation.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

constexpr int64_t millisecondsOfADay = 86'400'000;

/// Points above the cap are kept, for they can't grow back.
void give(double points, double& base, double cap, double& overflow)
{
    const double room = std::max(0.0, cap - base);
    base += std::min(room, points);
    overflow += std::max(0.0, points - room);
}

double priceOf(const Player& player) { return static_cast<double>(getRankupPrestigeCost(player.rank)); }

}

ErrorCodes RankUp::check(const Player& player)
{
    if (player.rank >= kHighestRank) return ERROR_CODE_RANK_UP__UNABLE_TO_RANK_UP_AT_RANK_CAP;
    return player.prestigeLevel < priceOf(player) ? ERROR_CODE_RANK_UP__UNABLE_TO_RANK_UP : kAccepted;
}

ErrorCodes RankUp::grant(Player& player, ReturnData& reply)
{
    player.prestigeLevel -= priceOf(player);
    const int rank = ++player.rank;

    using namespace GameSettings;
    const double coinCap = getCoinCap(getResearchLevel(player.researches, Researches::Coin_Cap), player.accountCards);
    reply.coinsAdded =
        static_cast<int32_t>(std::clamp(coinCap - player.coinBase, 0.0, double(GetDenariiUnlockedForRankUp(rank))));
    player.coinBase += reply.coinsAdded;
    player.researchPoints += GetResearchPointsUnlockedForRankUp(rank);
    player.relocationPoints += getRelocationPointsFromRank(rank - 1, player.currentEpoch);
    player.commandPointCap = getCommandPointCap(player);
    give(CommandPointsIncreasePerRank, player.commandPointBase, player.commandPointCap, player.commandPointOverflow);
    give(TacticalPointsIncreasePerRank, player.tacticalPointBase, player.tacticalPointCap,
         player.tacticalPointOverflow);
    player.tacticalPointOverflow = std::min(player.tacticalPointOverflow, TacticalPointsOverfillCap);
    player.imperialPointsRate = getNumImperialPointsPerDay(rank) / double(millisecondsOfADay);
    return kAccepted;
}

Undo RankUp::foretell(Player& player, const Params&)
{
    const double price = priceOf(player);
    player.prestigeLevel -= price;
    ++player.rank;
    return [price](Player& player) {
        player.prestigeLevel += price;
        --player.rank;
    };
}
