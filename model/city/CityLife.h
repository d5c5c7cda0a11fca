#pragma once

#include "model/city/ServiceLayers.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Cards.h"

/// What ten seconds change in a city: workers go to work, producers make goods from what the city stores, houses pay
/// taxes and earn prestige, merchants call at the wharves, cards and construction sites end. The server keeps one for
/// each city and calls it once a tick, after it has counted the image's update up. Roads, services and workers follow
/// by themselves from what the image holds.
class CityLife {
public:
    void advance(Shard& shard, LayerData& data, int currentEpoch);

    /// Service levels, for whoever asks the server.
    ServiceLayers services;

private:
    void assignWorkers(Shard& shard);
    void markChangedServices(const Shard& shard);
    void joinRoads(Shard& shard, LayerData& data);
    void produce(Shard& shard, int currentEpoch) const;
    void collectIncome(Shard& shard) const;

    /// What a service's levels follow from, as last seen.
    struct ServiceState {
        BuildingSet working;
        std::array<std::pair<int, int>, ShardLayout::kNumPlayerSlots> research;  // range and amount
        bool operator==(const ServiceState&) const = default;
    };
    std::array<ServiceState, kNumServiceLayers> m_services;
    BuildingSet m_hasRoad;
    bool m_isNew = true;
};

/// A day has ended, at midnight: what was collected in it counts for the next one.
void beginDay(Shard& shard);

/// Thousandths of a unit that a producer makes in the tick at hand, and the most that it holds.
struct Production {
    int made = 0;
    int cap = 0;
};
Production getProductionOfTick(const Shard& shard, const Building& producer, CardTypeList cards, int cisternPercent,
                               int currentEpoch);
