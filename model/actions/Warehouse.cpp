#include "model/actions/Warehouse.h"

#include "model/city/CityCards.h"
#include "model/rules/Cards.h"
#include "model/rules/Production.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>

double getPurseCap(const Player& player)
{
    return getCoinCap(getResearchLevel(player.researches, Researches::Coin_Cap), player.accountCards);
}

double GetCommodityStorageCap(const Shard& shard, const Player& player, Commodities commodity)
{
    if (commodity == Commodities::fakeCoin) return getPurseCap(player);
    const double cap = double(getCentralStorageBasedOnResearch(commodity, player.researches));
    return applyCardsToWarehouseCapacity(commodity, cap, getCardsInPlay(shard, player.userID));
}

double roomFor(const Shard& shard, const Player& player, Commodities commodity)
{
    const auto store = shard.getUserShardResources(player.userID);
    return store ? std::max(0.0, GetCommodityStorageCap(shard, player, commodity) - store->getCommodity(commodity)) : 0;
}

double roomForCoins(const Player& player) { return std::max(0.0, getPurseCap(player) - player.coinBase); }

int putIntoStore(Shard& shard, const Player& player, Commodities commodity, int amount)
{
    const double stored = std::min(roomFor(shard, player, commodity), double(amount));
    if (auto store = shard.getUserShardResources(player.userID))
        store->setCommodity(commodity, store->getCommodity(commodity) + stored);
    return int(stored);
}
