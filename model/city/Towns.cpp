/*
 * Collects what the producers on a town's map make into a single building, the colony, and hands
 * it out again in whole cargoes. Each cycle produceInTown() adds up the output of the working
 * producers and passes the sum to addToColony(), which limits the stock by the colony's capacity;
 * takeColonyCargoes() later lowers it. The stock is kept in thousandths of a unit, while
 * capacities and cargo sizes are looked up in units and converted here. Without a colony nothing
 * is made or taken.
 */
#include "model/city/Towns.h"

#include "model/city/CityCards.h"
#include "model/city/CityLife.h"
#include "model/rules/Belongings.h"
#include "model/rules/Epochs.h"
#include "model/rules/Income.h"
#include "model/rules/Production.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"

#include <algorithm>

namespace {

constexpr int kWithoutCisterns = 100;  // percent

// In whole units. The effective rank depends on the town's game time, so the same colony can have
// another capacity at a later tick.
int capacityOf(const Shard& town, const Building& colony, int rankAbove)
{
    const Commodities goods = ShardIdentifier::getCommodityFromShardID(town.ShardID);
    const int rank = colony.getEffectiveBuildingUpgradeRank(town.gameTick()) + rankAbove;
    return applyCardsToProductionCapacity(goods, getColonyCapacity(rank, goods), townCards(town));
}

/// Thousandths of a unit in a cargo of the town's goods.
int cargoOf(const Shard& town)
{
    return getCargoSizes(ShardIdentifier::getCommodityFromShardID(town.ShardID)) * Building::kThousandths;
}

template <class Visit> void forEachProducer(const Shard& town, Visit visit)
{
    for (const Building building : town.buildings())
        if (isBuildingResourceShardProductionBuilding(building.Type())) visit(building);
}

}

int64_t payingCityOf(const Shard& shard)
{
    return ShardIdentifier::isResourceShard(shard.ShardID) ? shard.variables().OwnerShardID() : shard.ShardID;
}

bool canBuildInTown(const Shard& town, const Player& player)
{
    // The kind of place must be checked too: for other kinds payingCityOf() returns the map's own
    // ID, so the residents of an ordinary city would pass the second test.
    return ShardIdentifier::isResourceShard(town.ShardID) && hasCityAt(player, payingCityOf(town));
}

bool isMainStoneCircle(const Building& circle, int64_t shardID)
{
    return circle.IsGreaterStoneCircle() || ShardIdentifier::isResourceShard(shardID);
}

Output outputOf(buildingTypes type, int rank, int64_t shardID, int currentEpoch)
{
    // Only towns get the factor of the epoch. With a factor of 2, a rate of 5 gives 10 thousandths
    // every cycle, and a rate of -3 gives 2 thousandths every 3 cycles. A rate of 0 gives 0 in 1
    // cycle, so `cycles` is at least 1.
    const int factor = ShardIdentifier::isResourceShard(shardID) ? epochRules(currentEpoch).townProductionFactor : 1;
    // A negative rate belongs to a slow producer: -3 means one thousandth every three cycles.
    const int rate = getProductionRateFromUpgrade(type, rank);
    return rate < 0 ? Output{factor, -rate} : Output{rate * factor, 1};
}

std::vector<Cards> townCards(const Shard& town)
{
    // A town has a single queue of cards, stored where cities keep that of the hospital.
    const auto card = getCityInPlayCard(town, CardCityCentreSections::CityCentre_Hospital);
    return card ? std::vector{card->cardType} : std::vector<Cards>();
}

std::optional<const Building> findColony(const Shard& town)
{
    // A building of another type under the stored ID counts as no colony, so callers need to test
    // only for an empty result.
    const auto colony = town.findBuilding(town.variables().VAR2_ColonyBuildingID());
    return colony && colony->Type() == buildingTypes::Colony ? colony : std::nullopt;
}

buildingResourceValues getColonyValues(const Shard& town, const Building& colony, int rankAbove, int currentEpoch)
{
    buildingResourceValues values;
    forEachProducer(town, [&](const Building& producer) {
        const int rank = producer.getEffectiveBuildingUpgradeRank(town.gameTick());
        if (rank > 0)
            values.actualProducedPerHourWithCards +=
                getBuildingProductionValues(town, producer.Type(), rank, kNoUpgrade, /*cards=*/{}, currentEpoch)
                    .actualProducedPerHourWithCards;
    });
    values.baseCapacity = values.actualCapacityWithCards = capacityOf(town, colony, rankAbove);
    return values;
}

void produceInTown(Shard& town, int currentEpoch)
{
    // Leaves before the producers are visited, as there is no place to store their goods.
    const auto colony = findColony(town);
    if (!colony) return;
    const std::vector<Cards> cards = townCards(town);
    int made = 0;
    forEachProducer(town, [&](const Building& producer) {
        if (producer.isBuildingWorking())
            made += getProductionOfCycle(town, producer, cards, kWithoutCisterns, currentEpoch).made;
    });
    // Stored once for the whole cycle, so the capacity limits the sum and not the share of a
    // single producer.
    addToColony(town, *colony, made);
}

void addToColony(const Shard& town, Building colony, double thousandths)
{
    const int capacity = capacityOf(town, colony, kNoUpgrade) * Building::kThousandths;
    colony.set_storedCommodities(addIncome(colony.storedCommodities(), thousandths, capacity));
}

int countTownProducers(const Shard& town)
{
    int count = 0;
    if (ShardIdentifier::isResourceShard(town.ShardID)) forEachProducer(town, [&](const Building&) { ++count; });
    return count;
}

int countColonyCargoes(const Shard& town)
{
    const auto colony = findColony(town);
    // A remainder doesn't count: a stock of 2.9 cargoes gives 2.
    return colony ? colony->storedCommodities() / cargoOf(town) : 0;
}

int takeColonyCargoes(Shard& town, int cargoes)
{
    // A negative request becomes 0, and so does any request without a colony. The return below
    // therefore also protects the dereference of findColony().
    const int taken = std::clamp(cargoes, 0, countColonyCargoes(town));
    if (taken == 0) return 0;
    Building colony = *findColony(town);
    const int thousandths = taken * cargoOf(town);
    colony.set_storedCommodities(colony.storedCommodities() - thousandths);
    // The tally is in whole units. Nothing is lost in the division, because a cargo is a whole
    // number of units.
    town.variables().set_VAR5_ColonyTradeOutAmount(town.variables().VAR5_ColonyTradeOutAmount() +
                                                   thousandths / Building::kThousandths);
    return taken;
}
