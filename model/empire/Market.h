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
    (SenateGods, setBy, SenateGods::none),   // whose leaders have said who may trade. The server's, too
    (bool, isHeldByBarbarians),
    (std::vector<DateTime>, steppedAt))  // by commodity: when its price changed. The server's; clients don't know it

// clang-format on

struct Market : MarketState {
    int32_t stockOf(Commodities commodity) const;
    TradeNodeAccessStates stateOf(Commodities commodity) const;
    void setState(Commodities commodity, TradeNodeAccessStates state);
    /// A market is only closed while an alliance holds the capital.
    bool canImportCommodityBasedOnNodeState(Commodities commodity, SenateGods playersHouse) const;

    /// Ships bring goods, or fetch them.
    void change(Commodities commodity, int64_t units, DateTime now);
    /// Clients still show the price before: nobody shall pay another one than he saw.
    bool hasJustChangedPrice(Commodities commodity, DateTime now) const;
    /// Every night each good goes a tenth of the way back to where its price is plain.
    void restock(DateTime now);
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
    /// Whoever comes to hold a capital finds its market open: else nobody could trade there or unlock it again.
    void forgetFormerOwners();

    void restock(DateTime now);

    /// None for what is no capital. 0 is where no capital trades: prices are plain there.
    Market* find(int64_t capitalShardID);

private:
    Market m_nowhere = plainMarket();
    static Market plainMarket();
};

/// The capital with which a city trades, for Markets::find().
int64_t marketOfCity(const MapDefinition& map, int64_t cityShardID);
