/*
 * Answers how much of a commodity a player holds, how much fits, and stores goods up to that
 * limit. Caps come from research and cards, amounts from the player's record or from their slot in
 * the city, and `roomFor` combines both for `countFitting` and `putIntoStore`. In resource shards,
 * goods are looked up in the `Store` of a paying city instead, which may be unknown. `storeIn`
 * makes such a `Store` from a city.
 */
#include "model/actions/Warehouse.h"

#include "model/city/CityCards.h"
#include "model/rules/Cards.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Production.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>
#include <cmath>

double getPurseCap(const Player& player)
{
    // Uses the cards of the account, not those in play in a city, so the cap is the same wherever
    // the player is.
    return getCoinCap(getResearchLevel(player.researches, Researches::Coin_Cap), player.accountCards);
}

double GetCommodityStorageCap(const Shard& shard, const Player& player, Commodities commodity)
{
    if (commodity == Commodities::fakeCoin) return getPurseCap(player);
    const auto cap = double(getCentralStorageBasedOnResearch(commodity, player.researches));
    return applyCardsToWarehouseCapacity(commodity, cap, getCardsInPlay(shard, player.userID));
}

double amountHeld(const Shard& city, const Player& player, Commodities commodity)
{
    // These amounts belong to the player, so the city makes no difference to them. What is left
    // comes from the player's slot in the city, and is 0 without a slot or for anything that isn't
    // goods.
    switch (commodity) {
    case Commodities::fakeRelocationPoints: return player.relocationPoints;
    case Commodities::fakeCommandPoints: return player.commandPoints();
    case Commodities::fakeTacticalPoints: return player.tacticalPoints();
    case Commodities::fakeImperialPoints: return player.imperialPoints();
    case Commodities::Prestige: return player.prestigeLevel / GameSettings::prestigeMultiplier;
    case Commodities::SenatePoints: return player.senatePointLevel / GameSettings::senatePointMultiplier;
    case Commodities::fakeCoin: return player.coinBase;
    default: break;
    }
    const auto slot = city.getUserShardResources(player.userID);
    return slot && isGoods(commodity) ? slot->getCommodity(commodity) : 0;
}

double amountHeld(const Store& payer, const Player& player, Commodities commodity)
{
    // Only coins are taken from the player; the payer's store is asked for everything else.
    return commodity == Commodities::fakeCoin ? player.coinBase : payer.amountOf(commodity);
}

static bool isFromPayer(Commodities commodity, const Shard& place)
{
    return ShardIdentifier::isResourceShard(place.ShardID) && isGoods(commodity);
}

double amountHeldFor(const BuildingCost& cost, const Shard& place, const Player& player,
                     const std::optional<Store>& payer)
{
    if (!isFromPayer(cost.commodity, place)) return amountHeld(place, player, cost.commodity);
    // With an unknown payer the cost counts as covered: a cost of 300 returns 300, so nothing
    // seems to be lacking.
    return payer ? payer->amountOf(cost.commodity) : cost.amount;
}

double storageCapFor(Commodities commodity, const Shard& place, const Player& player, const std::optional<Store>& payer)
{
    if (!isFromPayer(commodity, place)) return GetCommodityStorageCap(place, player, commodity);
    // An infinite cap means that no cost looks too large for a payer that isn't known.
    return payer ? payer->capOf(commodity) : HUGE_VAL;
}

std::optional<Store> storeIn(const Shard& city, const Player& player)
{
    const auto slot = city.getUserShardResources(player.userID);
    if (!slot) return {};
    Store store;
    store.shardID = city.ShardID;
    // Index 0 is skipped and keeps its default. Amounts and caps are a snapshot; later changes to
    // the city or to the player's research don't reach it.
    for (size_t i = 1; i < store.commodities.size(); ++i) {
        const auto commodity = Commodities(i);
        store.commodities[i] = slot->getCommodity(commodity);
        store.commodityCaps[i] = GetCommodityStorageCap(city, player, commodity);
    }
    return store;
}

double roomFor(const Shard& shard, const Player& player, Commodities commodity)
{
    if (!shard.isHomeOf(player.userID)) return 0;
    // The amount can be above the cap: 1200 held with a cap of 1000 gives 0, not -200.
    return std::max(0.0, GetCommodityStorageCap(shard, player, commodity) - amountHeld(shard, player, commodity));
}

int countFitting(const Shard& shard, const Player& player, Commodities commodity, int units)
{
    // Fractions are cut off, so that only whole units count: room for 7.9 fits 7 of 10 units.
    return int(std::min(roomFor(shard, player, commodity), double(units)));
}

double roomForCoins(const Player& player) { return std::max(0.0, getPurseCap(player) - player.coinBase); }

double roomForImperialPoints(const Player& player)
{
    return std::max(0.0, player.imperialPointsCap - player.imperialPointsBase);
}

int putIntoStore(Shard& shard, const Player& player, Commodities commodity, int amount)
{
    // Whatever exceeds the room is dropped. With room for 50 and an amount of 80, the result is
    // 50, which tells the caller that 30 didn't fit.
    const double stored = std::min(roomFor(shard, player, commodity), double(amount));
    if (auto slot = shard.getUserShardResources(player.userID)) slot->addCommodity(commodity, stored);
    return int(stored);
}
