#include "model/actions/RankUp.h"

#include "model/actions/Warehouse.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/GameSettings.h"
#include "model/rules/RankUp.h"
#include "model/rules/Relocation.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

ErrorCodes checkLocation(const Player& player, const Moment& moment)
{
    if (player.rank < getHighestRank(player, moment.isIsland)) return kAccepted;
    return moment.isIsland || player.rank >= GameSettings::MAXIMUM_RANK
               ? ERROR_CODE_RANK_UP__UNABLE_TO_RANK_UP_AT_RANK_CAP
               : ERROR_CODE_RANK_UP__UNABLE_TO_RANK_UP_IN_PROVINCE_LEVEL_1;
}

}

bool canRankUpInLocation(const Player& player, const Moment& moment)
{
    return checkLocation(player, moment) == kAccepted;
}

ErrorCodes RankUp::check(const Player& player, const Moment& moment)
{
    if (const ErrorCodes refusal = checkLocation(player, moment); refusal != kAccepted) return refusal;
    return player.prestigeLevel < getRankupPrestigeCost(player.rank) ? ERROR_CODE_RANK_UP__UNABLE_TO_RANK_UP
                                                                     : kAccepted;
}

void RankUp::apply(Player& player, const ReturnData& granted)
{
    // If a later reply has arrived first, its research points include those of this rank.
    const int32_t replyNumber = granted.unique;
    const bool hasPointsOfLaterReply = !player.acceptIfNewer(player.researchPoints, replyNumber);
    if (hasPointsOfLaterReply) return;
    player.researchPoints += GetResearchPointsUnlockedForRankUp(player.rank);  // predict() has raised the rank
}

void RankUp::grant(Player& player, ReturnData& reply)
{
    player.prestigeLevel -= getRankupPrestigeCost(player.rank);
    const int rank = ++player.rank;

    using namespace GameSettings;
    reply.coinsAdded = int32_t(std::min(roomForCoins(player), double(GetDenariiUnlockedForRankUp(rank))));
    player.coinBase += reply.coinsAdded;
    player.researchPoints += GetResearchPointsUnlockedForRankUp(rank);
    player.relocationPoints += getRelocationPointsFromRank(rank, player.currentEpoch);
    player.commandPointCap = getCommandPointCap(player);  // grows with the rank, so set it before adding points
    player.commandPointBase += std::min(roomForCommandPoints(player), CommandPointsIncreasePerRank);
    player.tacticalPointBase += std::min(roomForTacticalPoints(player), TacticalPointsIncreasePerRank);
    player.imperialPointsRate = getNumImperialPointsPerDay(rank) / double(24h / 1ms);  // per millisecond
}

std::vector<Loss> RankUp::findLosses(Player player)
{
    ReturnData reply;
    grant(player, reply);  // changes only this copy of the player
    const int lost = GetDenariiUnlockedForRankUp(player.rank) - reply.coinsAdded;
    return lost > 0 ? std::vector<Loss>{{Commodities::fakeCoin, lost}} : std::vector<Loss>();
}

Undo RankUp::predict(Player& player, const Params&)
{
    const double price = getRankupPrestigeCost(player.rank);
    player.prestigeLevel -= price;
    ++player.rank;
    return [price](Player& player) {
        player.prestigeLevel += price;
        --player.rank;
    };
}
