#pragma once

#include "model/empire/MapDefinition.h"
#include "model/empire/Places.h"
#include "model/politics/Alliances.h"
#include "model/records/Empire.h"
#include "model/rules/SenateEnums.h"

// clang-format off

/// The stock of a capital's market and who may trade there. An unowned capital is open to everyone.
RECORD(MarketState, TradeNodeData,
    (int32_t, allianceID, -1),               // of the city that owns it
    (SenateGods, house, SenateGods::none),   // house of that alliance
    (SenateGods, setBy, SenateGods::none),   // house whose leaders last set who may trade; only known to the server
    (bool, isHeldByBarbarians),
    (std::vector<DateTime>, steppedAt))  // by commodity: the last change of its price; only known to the server

// clang-format on

struct Market : MarketState {
    /// Returns false for the standard market of cities without a capital.
    bool isInCapital() const { return shardID != 0; }
    int stockOf(Commodities commodity) const;
    TradeNodeAccessStates stateOf(Commodities commodity) const;
    void setState(Commodities commodity, TradeNodeAccessStates state);
    /// Restrictions only apply while an alliance owns the capital.
    bool canImportCommodityBasedOnNodeState(Commodities commodity, SenateGods playersHouse) const;

    /// Adds units to the stock, or removes them if the number is negative.
    void changeStock(Commodities commodity, int64_t units, DateTime now);
    /// Returns whether clients may still show the previous price. Players must not pay a price that they haven't seen.
    bool hasJustChangedPrice(Commodities commodity, DateTime now) const;
    /// Moves the stock of each commodity a tenth of the way to the amount that has the standard price. Called every
    /// night.
    void restock(DateTime now);
    static constexpr int kRestockDivisor = 10;
};

// clang-format off

RECORD(MarketLists, Record, (std::vector<Market>, markets))

// clang-format on

/// The markets of all capitals.
struct Markets : MarketLists {
    /// Creates a market for each capital, stocked for standard prices.
    void createMarkets(const MapDefinition& map);
    /// Updates the owners from the map.
    void updateOwners(const Places& places, const Alliances& alliances, DateTime now);
    /// Opens the markets of capitals with a new owner. Otherwise restrictions by the previous owner could remain
    /// without anyone able to remove them.
    void liftFormerRestrictions();

    /// Returns nullptr if the shard is no capital. 0 returns a market with standard prices, for places without a
    /// capital.
    Market* find(int64_t capitalShardID);

private:
    Market m_standardMarket = standardMarket();
    static Market standardMarket();
};

/// Returns the ID of the capital that a city trades with, for Markets::find(); 0 for the newcomers' island, which has
/// no capital.
int64_t marketOfCity(const MapDefinition& map, int64_t cityShardID);

/// Returns the ID if it is a capital's, otherwise 0, for Markets::find().
constexpr int64_t marketAt(int64_t shardID) { return ShardIdentifier::isCapitalShard(shardID) ? shardID : 0; }
