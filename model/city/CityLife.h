#pragma once

#include "model/city/ServiceLayers.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Cards.h"

/// Simulates a city in cycles of ten seconds: workers are assigned, producers use goods of the city and make new ones,
/// houses earn taxes and prestige, merchants call at the wharves, build teams finish. The server keeps an instance for
/// each city and calls it once per cycle, after increasing the city's updateID. Road connections, service levels and
/// workers are derived from the city's data. `data` is working memory for searches on the map.
class CityLife {
public:
    void advance(Shard& shard, LayerData& data, int currentEpoch);

    /// The present service levels, for other code of the server.
    ServiceLayers services;

private:
    void markChangedServices(const Shard& shard);
    void updateRoads(Shard& shard, LayerData& data);
    void produce(Shard& shard, int currentEpoch) const;
    void collectIncome(Shard& shard) const;

    /// The values that the levels of a service depend on, as of the last cycle.
    struct ServiceState {
        BuildingSet working;
        std::array<ServiceResearch, ShardLayout::kNumPlayerSlots> research;  // by slot
        bool operator==(const ServiceState&) const = default;
    };
    std::array<ServiceState, kNumServiceLayers> m_serviceStates;
    BuildingSet m_hasRoad;
    bool m_isFirstCycle = true;
};

/// Gives the work permits of each player to the buildings that are switched on.
void assignWorkers(Shard& shard);

/// Ends a day at midnight: its collections become those of yesterday, and votes decay.
void beginDay(Shard& shard);

/// Adds taxes, in thousandths of a coin, as far as the forum has room for them.
void addTaxes(Building forum, double taxes, int64_t gameTick);

/// Thousandths of a unit that a producer makes in the present cycle, and that it can store.
struct Production {
    int made = 0;
    int cap = 0;
};
Production getProductionOfCycle(const Shard& shard, const Building& producer, CardTypeList cards, int cisternPercent,
                                int currentEpoch);
