#pragma once

#include "model/empire/MapDefinition.h"
#include "model/empire/Places.h"
#include "model/politics/Alliances.h"
#include "model/records/Empire.h"
#include "model/rules/SenateEnums.h"

// clang-format off

/// What a capital has to sell, and who may trade there. Until somebody holds it, it is open to everybody.
RECORD(MarketState, TradeNodeData,
    (int32_t, allianceID, -1),               // of the city that owns it
    (SenateGods, house, SenateGods::none),   // which that alliance has joined
    (bool, isHeldByBarbarians))

// clang-format on

struct Market : MarketState {
    int32_t stockOf(Commodities commodity) const;
    TradeNodeAccessStates stateOf(Commodities commodity) const;
};

// clang-format off

RECORD(MarketLists, Record, (std::vector<Market>, markets))

// clang-format on

/// The markets of all capitals.
struct Markets : MarketLists {
    /// Each capital has one from the first day, stocked so that all prices are plain.
    void begin(const MapDefinition& map);
    /// Whose they are follows from the map.
    void lookAtOwners(const Places& places, const Alliances& alliances, DateTime now);

    /// None for what is no capital.
    Market* find(int64_t capitalShardID);
};
