#include "model/empire/Cargoes.h"

#include "model/empire/Places.h"
#include "model/rules/ShardIdentifier.h"

int cargoesAt(const Places& places, int64_t shardID, DateTime now)
{
    constexpr int ofATown = 5;  // a village keeps as many as its level
    const Place* place = places.find(shardID);
    if (place && place->nextRestock > now) return place->cargoes;
    int provinceLevel = 0, level = 0;
    return ShardIdentifier::isSettlement(shardID, provinceLevel, level) ? level : ofATown;
}
