#pragma once

#include "model/layer/IPoint.h"
#include "model/records/Research.h"
#include "model/rules/Services.h"
#include "model/shard/Shard.h"

#include <array>
#include <bitset>

/// What a service building gives, by its owner's research.
struct ServiceReach {
    Commodities commodity = Commodities::nothing;
    int range = 0;  // tiles from the building's sides
    int amount = 0;
};
/// None for an owner without a forum here.
std::optional<ServiceReach> GetCommodityRangeAndAmountForServiceBuilding(const Shard& shard, buildingTypes type,
                                                                         PlayerID player);

/// The owner's research, as his slot holds it; -1 for other buildings.
int GetServiceRangeLevelFromShardResource(const ShardResources& resources, buildingTypes type);
int GetServiceAmountLevelFromShardResource(const ShardResources& resources, buildingTypes type);
/// Copies what a player has researched about services into his slot.
void setServiceResearch(ShardResources resources, ResearchList researches);

/// What a house gets of each service and needs for its next level, in the order Entertainment … Justice.
struct HouseServicesInfo {
    std::array<int, kNumServiceLayers> neededLevel{};
    std::array<int, kNumServiceLayers> level{};
    std::vector<Commodities> missingServices;
    int numMissing() const { return int(missingServices.size()); }
};

/// Service levels of all tiles of one city. They follow from the image and lie beside it: generate them again after an
/// update that says so, and after a service building was placed, moved, switched or taken down.
class ServiceLayers {
public:
    /// All services, or one of them.
    void generateServiceLayer(const Shard& shard, Commodities service = Commodities::nothing);

    /// The server's pass: generates what is marked, and tells the clients in the image.
    void testForServiceLayerUpdate(Shard& shard);
    void setServerLayerDirtyFlag(Commodities service);
    void dirtyAllsetServerLayers() { m_dirty.set(); }

    int getLevel(Commodities service, int x, int y) const;
    /// The best that any tile of the building gets.
    int getBasicServiceLevelForBuilding(const Building& building, Commodities service) const;

    /// The city centre raises what reaches a house.
    HouseServicesInfo getCurrentServiceLevelsForHouse(const Shard& shard, const Building& house) const;
    HouseServicesInfo getCurrentServiceLevelsForHouse(const Building& house,
                                                      const std::array<int, kNumServiceLayers>& centrePercents) const;

private:
    static constexpr size_t kNumTiles = size_t(ShardLayout::kMapWidth) * ShardLayout::kMapHeight;

    std::array<std::array<uint16_t, kNumTiles>, kNumServiceLayers> m_layers{};
    std::bitset<kNumServiceLayers> m_dirty;
};

// Who reaches whom. What misses by a tile is listed, too: it is shown as almost in range.

struct ServiceBuildingsOfHouse {
    std::vector<int> buildingIDs;
    std::vector<int> outOfRangeServiceBuildingIDs;
};
ServiceBuildingsOfHouse calcServicesSupplyingHouse(const Shard& shard, const Building& house);

struct ServiceRange {
    std::vector<IPoint> inRangeTiles;
    std::vector<IPoint> outOfRangeTiles;
};
/// Of a building that stands at a tile, or would: the tile is its centre or its north-west corner.
ServiceRange GetServiceBuildingRangeTiles(const Shard& shard, buildingTypes type, PlayerID player, IPoint place,
                                          bool isCentre);

struct HousesOfService {
    std::vector<int> houseIDs;
    std::vector<int> outOfRangeHouseIDs;
    ServiceRange range;
};
/// For a building that works.
HousesOfService calcHousesForService(const Shard& shard, buildingTypes type, PlayerID player, IPoint place,
                                     bool isCentre);

/// A player's houses that get nothing of a service, or less than their next level asks for. Those that wait for a
/// building to be finished, or to work again, don't count.
std::vector<int> findHousesInNeed(const Shard& shard, Commodities service, PlayerID player);

// The game doesn't use this yet.

/// Does the image say that service levels have changed?
bool hasAnyServiceLayerChanged(const Shard& shard);
