/*
 * Works out what trade costs and how much it can move: prices at a capital, room in wharves and
 * colonies, and the price, duration and size of shipments. The functions keep no state; their
 * numbers come mainly from three tables, by commodity, by stock and by building rank. A price
 * passes through several functions: getResourceTradeCost() fetches the base price,
 * getResourceTradeFullCost() applies the stock factor and the buyer's surcharge, and the result is
 * multiplied by the amount and rounded on request.
 */
#include "model/rules/TradeRules.h"

#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/MapDistance.h"
#include "model/rules/Relocation.h"
#include "model/rules/RuleTables.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"

#include <cmath>

namespace {

// cargoUnits and importMultiplier start at 1 because the code below divides by them, even when
// rowOf() returns its empty row.
RULE_ROW(TradeRow, (Commodities, commodity), (double, priceCoins), (int, cargoUnits, 1),
         (int, importMultiplier, 1),  // cargoes that are shipped for one imperial point
         (int, tradeFromRank))
const RuleTable<TradeRow> kCommodities("commodities");

// The rows must be in rising order of belowCargoes, since the first one that fits decides the
// price.
RULE_ROW(TradeBand, (int, band), (int, belowCargoes), (int, pricePercent))
const RuleTable<TradeBand> kTradeBands("trade-bands");

RULE_ROW(HarbourRank, (int, rank), (int, wharfCargoes), (int, colonyCargoes), (int, dockCargoes),
         (int, dockTravelPercent), (int, dockExportSlots), (int, dockExportCargoes), (int, dockExportMinutes),
         (int, townDockMinutes))
const RuleTable<HarbourRank> kRanks("building-ranks");

/// Returns the commodity's row. Commodities without one, such as services, have the row of wood; `nothing` and all that
/// comes after `scrub` have an empty row.
const TradeRow& rowOf(Commodities commodity)
{
    // Static, because the function returns a reference to it.
    static const TradeRow kNone{};
    if (commodity <= Commodities::nothing || commodity > Commodities::scrub) return kNone;
    const TradeRow* row = kCommodities.find(commodity);
    return row ? *row : kCommodities[0];
}

}

int getCargoSizes(Commodities commodity) { return rowOf(commodity).cargoUnits; }

// The test for goods is needed because a service has the row of wood and would pass with the rank
// for wood.
bool isCommodityAvailableForRank(Commodities commodity, int rank)
{
    return isGoods(commodity) && rank >= rowOf(commodity).tradeFromRank;
}

double getResourceTradeBaseCost(Commodities commodity) { return rowOf(commodity).priceCoins; }

// Only whole cargoes count: with 50 units in a cargo, 149 units are 2 cargoes and still belong to
// a band below 3. Stock beyond the last band has the factor 1.
double getTradeCapitalLevelAdjuster(Commodities commodity, int amountInNode)
{
    const int cargoes = amountInNode / getCargoSizes(commodity);
    for (const TradeBand& band : kTradeBands.rows())
        if (cargoes < band.belowCargoes) return band.pricePercent / 100.0;
    return 1;
}

// A base cost of 10 in a band of 150 percent gives 15 for a seller and 16.5 for a buyer. A
// newcomer skips the band but not the buyer's factor, and buys at 11.
double getResourceTradeFullCost(Commodities commodity, double baseCost, bool buy, int amountInNode, bool feedin)
{
    const double cost = feedin ? baseCost : baseCost * getTradeCapitalLevelAdjuster(commodity, amountInNode);
    constexpr double kBuyersFactor = 1.1;
    return buy ? cost * kBuyersFactor : cost;
}

// Rounds the total and not the price of a unit: a total of 3.3 coins costs a buyer 4 and brings a
// seller 3.
double getResourceTradeCost(Commodities commodity, int amount, bool buy, int amountInNode, bool feedin,
                            bool shouldCeilAndFloor)
{
    const double cost =
        getResourceTradeFullCost(commodity, getResourceTradeBaseCost(commodity), buy, amountInNode, feedin) * amount;
    if (!shouldCeilAndFloor) return cost;
    return buy ? std::ceil(cost) : std::floor(cost);
}

// Ranks outside 1 to 59 give 0 without a look at the table. 3 cargoes of 50 units give 3 * 50 * 10
// = 1500 tenths.
int getWharfCapacity(Commodities commodity, int rank)
{
    constexpr int kLastRank = 59;
    if (commodity <= Commodities::nothing || rank < 1 || rank > kLastRank) return 0;
    return kRanks[rank].wharfCargoes * getCargoSizes(commodity) * kTenthsPerUnit;
}

int getWharfCapacity(buildingTypes type, int rank)
{
    return getWharfCapacity(getCommodityTypeFromBuildingType(type), rank);
}
// Unlike getWharfCapacity(), this doesn't check the rank, so callers must pass one that has a row.
int getColonyCargoLimit(int rank) { return kRanks[rank].colonyCargoes; }
int getColonyCapacity(int rank, Commodities commodity) { return getColonyCargoLimit(rank) * getCargoSizes(commodity); }

// Only the limit for docks depends on the shard. A type without a case gets 50, so a building with
// fewer levels needs its own case.
int getUpgradeBuildingNumLevels(buildingTypes type, int64_t shardID)
{
    switch (type) {
    case buildingTypes::Docks: return ShardIdentifier::isResourceShard(shardID) ? 10 : 50;
    case buildingTypes::FireDepot:
    case buildingTypes::CityWatch: return 10;
    case buildingTypes::Colony: return 20;
    default: return 50;
    }
}

/// Returns the price of a journey to another province, in percent of the price in the inner empire.
static int journeyPercent(int provinceLevel)
{
    // A level other than the three named ones pays the lowest price, a quarter of that in the
    // inner empire.
    switch (provinceLevel) {
    case kInnerEmpire: return 100;
    case kOuterEmpire: return 150;
    case kFrontier: return 300;
    default: return 25;
    }
}

// Adds a price for the journey and one for the goods. Half the maximum distance to the frontier
// gives 250 * 300 / 100 = 750 half points, thus 375 + 1 = 376 points; within a province the
// journey costs 1. If a point ships 100 units, 250 units add 3 points.
int calcImportExportImperialPointCost(int64_t sourceShard, int sourceProvince, int64_t destShard, int destProvince,
                                      int provinceLevel, Commodities commodity, int amount)
{
    int journeyPoints = 1;
    if (sourceProvince != destProvince) {
        // Distances beyond the maximum cost no more than the maximum itself.
        constexpr int kMaxDistance = GameSettings::IMPORT_EXPORT_MAX_MAP_DISTANCE;
        const int distance = std::min(getMapDistance(sourceShard, destShard), kMaxDistance);
        constexpr int kHalfPointsOfMaxDistance = 500;
        // Rounded down to half points first, then to whole ones.
        const int halfPoints = distance * kHalfPointsOfMaxDistance / kMaxDistance * journeyPercent(provinceLevel) / 100;
        journeyPoints = halfPoints / 2 + 1;
    }
    // The division below rounds up, so a started portion costs a full point, and even an amount of
    // 0 costs one.
    const int amountPerPoint = rowOf(commodity).importMultiplier * getCargoSizes(commodity);
    return journeyPoints + std::max(1, (amount + amountPerPoint - 1) / amountPerPoint);
}

int getNumImportExportBoatSpeedForDockPercent(int dockLevel) { return kRanks[dockLevel].dockTravelPercent; }

// The time grows with the distance, which isn't capped here as it is for the price. Half the
// maximum distance at 80 percent takes 40 percent of the longest duration.
ImportExportTravel calcImportExportTravelTime(int64_t sourceShard, int64_t destShard, int dockRank,
                                              AccountCardList inPlayCards)
{
    const int percentOfTime = getNumImportExportBoatSpeedForDockPercent(dockRank);  // less for higher ranks
    ImportExportTravel travel{.milliseconds = getMapDistance(sourceShard, destShard) *
                                              GameSettings::IMPORT_EXPORT_DURATION_IN_MS_MAX_DISTANCE /
                                              GameSettings::IMPORT_EXPORT_MAX_MAP_DISTANCE * percentOfTime / 100};
    for (const InPlayAccountCard& card : inPlayCards) {
        // A card that serves once is looked for first, because only such a card is reported in
        // cardToExpire; with several of them the last one is reported.
        const auto* oneShot = getCardDefinition(card, CardEffectType::ImportExport_Speed_Boost_OneShot);
        const auto* boost = oneShot ? oneShot : getCardDefinition(card, CardEffectType::ImportExport_Speed_Boost);
        if (!boost) continue;
        // Boosts add up by division: two cards with the value 2 leave a quarter of the time. The
        // value must not be 0.
        travel.milliseconds = int64_t(double(travel.milliseconds) / boost->fEffectValue);
        if (oneShot) travel.cardToExpire = card.cardType;
    }
    return travel;
}

// Several cards multiply each other: 10 cargoes with two cards of value 2 become 40.
int getNumImportExportCargosForDock(int dockLevel, AccountCardList inPlayCards)
{
    int cargoes = kRanks[dockLevel].dockCargoes;
    for (const InPlayAccountCard& card : inPlayCards)
        if (const auto* boost = getCardDefinition(card, CardEffectType::ImportExport_CargoCapacity_Boost))
            cargoes *= boost->iEffectValue;
    return cargoes;
}

int getNumDockSlotsFromDockRank(int dockLevel) { return kRanks[dockLevel].dockExportSlots; }
int getDockNumSendCargosFromDockRank(int dockLevel) { return kRanks[dockLevel].dockExportCargoes; }
int getDockFrequencyFromDockRankInMinutes(int dockLevel) { return kRanks[dockLevel].dockExportMinutes; }
// 1 and 2 cargoes both cost 1 point; 19 cost 18, and 20 cost the full 20.
int getImperialPointCostForDockExport(int numCargoes)
{
    // One point is waived from 2 to 19 cargoes.
    return numCargoes >= 2 && numCargoes < 20 ? numCargoes - 1 : numCargoes;
}

// Unused part of the agreed interface:

int64_t getResourceShardDockSendRateInTicks(int dockLevel) { return kRanks[dockLevel].townDockMinutes * 1min / 1ms; }
