#include "model/actions/Warehouse.h"

#include "model/actions/Placement.h"
#include "model/rules/Cards.h"
#include "model/rules/Production.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>

double GetCommodityStorageCap(const Player& player, Commodities commodity)
{
    if (commodity == Commodities::fakeCoin)
        return getCoinCap(getResearchLevel(player.researches, Researches::Coin_Cap), player.accountCards);
    const double cap = double(getCentralStorageBasedOnResearch(commodity, player.researches));
    return applyCardsToWarehouseCapacity(commodity, cap, cardsInPlay(player));
}

double roomFor(const Player& player, const ShardResources& resources, Commodities commodity)
{
    return std::max(0.0, GetCommodityStorageCap(player, commodity) - resources.getCommodity(commodity));
}

double roomForCoins(const Player& player)
{
    return std::max(0.0, GetCommodityStorageCap(player, Commodities::fakeCoin) - player.coinBase);
}
