#pragma once

#include "model/layer/IPoint.h"
#include "model/records/Research.h"
#include "model/rules/Services.h"
#include "model/shard/Shard.h"

#include <array>
#include <bitset>

/// The effect of a service building, which depends on its owner's research.
struct ServiceReach {
    Commodities commodity = Commodities::nothing;
    int range = 0;  // tiles from the building's sides
    int amount = 0;
};
/// Returns nothing if the owner has no forum here.
std::optional<ServiceReach> GetCommodityRangeAndAmountForServiceBuilding(const Shard& shard, buildingTypes type,
                                                                         PlayerID player);

/// The levels of an owner's research on a service, as stored in the owner's slot; -1 for what is no service.
struct ServiceResearch {
    int range = -1;
    int amount = -1;

    bool operator==(const ServiceResearch&) const = default;
};
ServiceResearch getServiceResearch(const ShardResources& slot, Commodities service);
int GetServiceRangeLevelFromShardResource(const ShardResources& slot, buildingTypes type);
int GetServiceAmountLevelFromShardResource(const ShardResources& slot, buildingTypes type);
/// Copies the levels of a player's research on services into the player's slot.
void setServiceResearch(ShardResources slot, ResearchList researches);

/// The levels of each service that a house gets, and that it needs for its full income, in the order Entertainment …
/// Justice.
struct HouseServicesInfo {
    std::array<int, kNumServiceLayers> neededLevel{};
    std::array<int, kNumServiceLayers> level{};
    std::vector<Commodities> missingServices;
    int numMissing() const { return int(missingServices.size()); }
};

/// The service levels of all tiles of a city. They are derived from the city's data: generate them again after an
/// update that reports a change, and after a service building was placed, moved, switched or removed.
class ServiceLayers {
public:
    /// Generates all services, or only one.
    void generateServiceLayer(const Shard& shard, Commodities service = Commodities::nothing);

    /// Generates the services marked as dirty, and reports them to the clients in the city's data. The server calls it
    /// once per cycle.
    void testForServiceLayerUpdate(Shard& shard);
    void setServerLayerDirtyFlag(Commodities service);
    void dirtyAllsetServerLayers() { m_dirty.set(); }

    int getLevel(Commodities service, IPoint tile) const;
    /// Returns the highest level of the building's tiles.
    int getBasicServiceLevelForBuilding(const Building& building, Commodities service) const;

    /// Includes the effect of the city centre.
    HouseServicesInfo getCurrentServiceLevelsForHouse(const Shard& shard, const Building& house) const;
    HouseServicesInfo getCurrentServiceLevelsForHouse(const Building& house,
                                                      const std::array<int, kNumServiceLayers>& centrePercents) const;

private:
    std::array<std::array<uint16_t, ShardLayout::kNumTiles>, kNumServiceLayers> m_layers{};
    std::bitset<kNumServiceLayers> m_dirty;
};

/// The services of a single house, for callers without layers.
HouseServicesInfo getServicesOfHouse(const Shard& shard, const Building& house);

// Which service buildings reach which houses. Those that miss by one tile are listed separately, to be shown as almost
// in range.

struct ServiceBuildingsOfHouse {
    std::vector<int> buildingIDs;
    std::vector<int> outOfRangeServiceBuildingIDs;
};
ServiceBuildingsOfHouse calcServicesSupplyingHouse(const Shard& shard, const Building& house);

struct ServiceRange {
    std::vector<IPoint> inRangeTiles;
    std::vector<IPoint> outOfRangeTiles;

    bool operator==(const ServiceRange&) const = default;
};
/// The range of a building that stands or would stand at `position`, which is its centre or its north-west corner.
ServiceRange GetServiceBuildingRangeTiles(const Shard& shard, buildingTypes type, PlayerID player, IPoint position,
                                          bool isPositionCentre);

struct HousesOfService {
    std::vector<int> houseIDs;
    std::vector<int> outOfRangeHouseIDs;
    ServiceRange range;

    bool operator==(const HousesOfService&) const = default;
};
/// Assumes that the building is working.
HousesOfService calcHousesForService(const Shard& shard, buildingTypes type, PlayerID player, IPoint position,
                                     bool isPositionCentre = false);

/// Returns the player's houses that get nothing of a service, or less than their next level needs. Houses that an
/// unfinished or inactive building of this service will reach are left out.
std::vector<int> findHousesInNeed(const Shard& shard, Commodities service, PlayerID player);

// Unused part of the agreed interface:

/// Returns whether the city's data reports changed service levels.
bool hasAnyServiceLayerChanged(const Shard& shard);
