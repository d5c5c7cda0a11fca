#include "model/actions/Warehouse.h"

#include "model/actions/Placement.h"
#include "model/rules/Cards.h"
#include "model/rules/Production.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>

double roomFor(const Player& player, const ShardResources& resources, Commodities commodity)
{
    const double cap = double(getCentralStorageBasedOnResearch(commodity, player.researches));
    return std::max(0.0, applyCardsToWarehouseCapacity(commodity, cap, cardsInPlay(player)) -
                             resources.getCommodity(commodity));
}

double roomForCoins(const Player& player)
{
    return std::max(0.0, getCoinCap(getResearchLevel(player.researches, Researches::Coin_Cap), player.accountCards) -
                             player.coinBase);
}
