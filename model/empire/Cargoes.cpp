/*
 * Works out how many cargoes a place holds from its stored state and its restock time, then takes
 * off what collectors on their way still have to fetch. The second function builds on the first,
 * so both agree on when a place is full again.
 */
#include "model/empire/Cargoes.h"

#include "model/empire/Places.h"
#include "model/rules/Explorers.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"

#include <algorithm>

int countCargoes(const Places& places, int64_t shardID, DateTime now)
{
    constexpr int kTownCargoes = 5;  // a village stores as many as its level
    const Place place = places.stateOf(shardID);
    if (place.nextRestock > now) return place.colonyCargoes + place.cargoes;
    int provinceLevel = 0;
    int level = 0;
    // From the restock time on, the stored `cargoes` no longer count: a village of level 7 has 7
    // and a town 5, plus the colony's.
    return place.colonyCargoes + (ShardIdentifier::isSettlement(shardID, provinceLevel, level) ? level : kTownCargoes);
}

int countAvailableCargoes(const Places& places, int64_t shardID, DateTime now)
{
    if (isNewcomersVillage(shardID)) return kCargoesOfNewcomersVillage;
    int available = countCargoes(places, shardID, now);
    for (const Explorer& party : places.explorers)
        if (ShardIdentifier::isSamePlace(party.SettlementID, shardID))
            available -= party.AmountRemaining / getCargoSizes(party.CommodityType);
    // More can be reserved than is there, which counts as none.
    return std::max(0, available);
}
