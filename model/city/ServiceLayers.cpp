#include "model/city/ServiceLayers.h"

#include "base/Find.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/CityValues.h"
#include "model/layer/Combat.h"
#include "model/rules/Buildings.h"
#include "model/rules/Houses.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Services.h"
#include "model/shard/Tiles.h"

#include <algorithm>
#include <memory>

namespace {

/// The tiles whose centre lies within a distance of a point. All lengths are in half tiles, which avoids rounding.
class Disc {
    static constexpr int kOneTile = 2;

public:
    static Disc around(buildingTypes type, IPoint position, int range)
    {
        const int size = getBuildingSize(type);
        return {position * 2 + IPoint(size, size), size + 2 * range};
    }

    IPoint centre;
    int radius;

    bool contains(IPoint tile) const { return isWithin(middleOf(tile), centre, radius); }
    bool almostContains(IPoint tile) const
    {
        return !contains(tile) && isWithin(middleOf(tile), centre, radius + kOneTile);
    }

    /// Visits all tiles that may lie in the disc or beside it.
    template <class Visit> void forEachTile(Visit visit) const
    {
        constexpr int kMargin = 2;  // the tile beside the disc, and one for the rounding
        forEachTileAround(centre / 2, radius / 2 + kMargin, visit);
    }

private:
    static IPoint middleOf(IPoint tile) { return tile * 2 + IPoint(1, 1); }
};

int houseOn(const Shard& shard, IPoint tile)
{
    const auto building = buildingOn(shard, tile);
    return building && isHouse(building->Type()) ? building->buildingID : 0;
}

/// Visits all working service buildings, with their effect.
template <class Visit> void forEachService(const Shard& shard, Visit visit)
{
    for (const Building building : shard.buildings()) {
        const buildingTypes type = building.Type();
        // The only services after Gardens_Large_4 are the spare gardens, which have no effect.
        if (!isServiceBuilding(type) || type > buildingTypes::Gardens_Large_4 || !building.isBuildingWorking())
            continue;
        if (const auto reach = GetCommodityRangeAndAmountForServiceBuilding(shard, type, building.Player()))
            visit(building, *reach);
    }
}

void removeAll(std::vector<int>& ids, const std::vector<int>& others)
{
    std::erase_if(ids, [&](int id) { return contains(others, id); });
}

uint16_t sumOf(int level, int amount) { return uint16_t(std::min(level + amount, 0xFFFF)); }

}

ServiceResearch getServiceResearch(const ShardResources& slot, Commodities service)
{
    using enum Commodities;
    switch (service) {
    case Entertainment: return {slot.SR1_Taverna_Range(), slot.SR1_Taverna_Amount_Supplied()};
    case Religion: return {slot.SR1_Shrine_Range(), slot.SR1_Shrine_Amount_Supplied()};
    case Medicine: return {slot.SR1_Healer_Range(), slot.SR1_Healer_Amount_Supplied()};
    case Administration: return {slot.SR1_PostOffice_Range(), slot.SR1_PostOffice_Amount_Supplied()};
    case Sanitation: return {slot.SR1_Washrooms_Range(), slot.SR1_Washrooms_Amount_Supplied()};
    case Beauty: return {slot.SR1_Garden_Range(), slot.SR1_Garden_Amount_Supplied()};
    case Education: return {slot.SR1_Grammaticus_Range(), slot.SR1_Grammaticus_Amount_Supplied()};
    case Justice: return {slot.SR1_SmallCourt_Range(), slot.SR1_SmallCourt_Amount_Supplied()};
    default: return {};
    }
}

int GetServiceRangeLevelFromShardResource(const ShardResources& slot, buildingTypes type)
{
    return getServiceResearch(slot, GetCommodityFromServiceBuilding(type)).range;
}

int GetServiceAmountLevelFromShardResource(const ShardResources& slot, buildingTypes type)
{
    return getServiceResearch(slot, GetCommodityFromServiceBuilding(type)).amount;
}

void setServiceResearch(ShardResources slot, ResearchList researches)
{
    const auto level = [&](Researches research) {
        return uint8_t(std::clamp(getResearchLevel(researches, research), 0, 255));
    };
    using enum Researches;
    slot.set_SR1_Taverna_Range(level(Taverna_Range));
    slot.set_SR1_Shrine_Range(level(Shrine_Range));
    slot.set_SR1_Healer_Range(level(Healer_Range));
    slot.set_SR1_PostOffice_Range(level(PostOffice_Range));
    slot.set_SR1_Washrooms_Range(level(Washrooms_Range));
    slot.set_SR1_Garden_Range(level(Garden_Range));
    slot.set_SR1_Grammaticus_Range(level(Grammaticus_Range));
    slot.set_SR1_SmallCourt_Range(level(SmallCourt_Range));
    slot.set_SR1_Taverna_Amount_Supplied(level(Taverna_Amount_Supplied));
    slot.set_SR1_Shrine_Amount_Supplied(level(Shrine_Amount_Supplied));
    slot.set_SR1_Healer_Amount_Supplied(level(Healer_Amount_Supplied));
    slot.set_SR1_PostOffice_Amount_Supplied(level(PostOffice_Amount_Supplied));
    slot.set_SR1_Washrooms_Amount_Supplied(level(Washrooms_Amount_Supplied));
    slot.set_SR1_Garden_Amount_Supplied(level(Garden_Amount_Supplied));
    slot.set_SR1_Grammaticus_Amount_Supplied(level(Grammaticus_Amount_Supplied));
    slot.set_SR1_SmallCourt_Amount_Supplied(level(SmallCourt_Amount_Supplied));
}

std::optional<ServiceReach> GetCommodityRangeAndAmountForServiceBuilding(const Shard& shard, buildingTypes type,
                                                                         PlayerID player)
{
    const auto slot = shard.getPlayerSlot(player);
    if (!slot) return {};
    const Commodities service = GetCommodityFromServiceBuilding(type);
    return ServiceReach{service,
                        getServiceRangeFromCommodity(GetServiceRangeLevelFromShardResource(*slot, type), service),
                        getServicesEffects(GetServiceAmountLevelFromShardResource(*slot, type), type)};
}

void ServiceLayers::generateServiceLayer(const Shard& shard, Commodities service)
{
    const bool includesAll = service == Commodities::nothing;
    const int onlyLayer = layerOf(service);
    if (!includesAll && onlyLayer < 0) return;
    for (int layer = 0; layer < kNumServiceLayers; ++layer) {
        if (!includesAll && layer != onlyLayer) continue;
        m_layers[layer].fill(0);
        m_dirty.reset(size_t(layer));
    }

    // A service that reaches any tile of a house counts once, for all tiles of the house.
    std::vector<int16_t> houseOnTile(ShardLayout::kNumTiles);
    std::vector<int16_t> lastService(ShardLayout::kNumBuildings);  // by house: the last building that was counted
    for (const Building house : shard.buildings()) {
        if (!isHouse(house.Type())) continue;
        getFootprint(house).forEachTile([&](IPoint tile) {
            if (shard.tile(tile).building() == house.buildingID)
                houseOnTile[tileIndexOf(tile)] = int16_t(house.buildingID);
        });
    }

    forEachService(shard, [&](const Building& building, const ServiceReach& reach) {
        const int layerID = layerOf(reach.commodity);
        if (!includesAll && layerID != onlyLayer) return;
        auto& layer = m_layers[layerID];
        const Disc disc = Disc::around(building.Type(), tileOf(building), reach.range);
        disc.forEachTile([&](IPoint tile) {
            if (!disc.contains(tile)) return;
            const int houseID = houseOnTile[tileIndexOf(tile)];
            if (!houseID) {
                layer[tileIndexOf(tile)] = sumOf(layer[tileIndexOf(tile)], reach.amount);
            } else if (lastService[houseID] != building.buildingID) {
                lastService[houseID] = int16_t(building.buildingID);
                getFootprint(*shard.getBuildingPtr(houseID)).forEachTile([&](IPoint part) {
                    layer[tileIndexOf(part)] = sumOf(layer[tileIndexOf(part)], reach.amount);
                });
            }
        });
    });
}

void ServiceLayers::testForServiceLayerUpdate(Shard& shard)
{
    const std::bitset<kNumServiceLayers> dirty = m_dirty;
    for (int layer = 0; layer < kNumServiceLayers; ++layer)
        shard.variables().set_VAR1_ServiceLayerWasChanged(layer, dirty[layer]);
    if (dirty.count() > 2) return generateServiceLayer(shard);  // a single pass for all services
    for (int layer = 0; layer < kNumServiceLayers; ++layer)
        if (dirty[layer]) generateServiceLayer(shard, serviceOf(layer));
}

void ServiceLayers::setServerLayerDirtyFlag(Commodities service)
{
    if (isService(service)) m_dirty.set(size_t(layerOf(service)));
}

int ServiceLayers::getLevel(Commodities service, IPoint tile) const
{
    return isService(service) && Shard::isOnMap(tile) ? m_layers[layerOf(service)][tileIndexOf(tile)] : 0;
}

int ServiceLayers::getBasicServiceLevelForBuilding(const Building& building, Commodities service) const
{
    int best = 0;
    getFootprint(building).forEachTile([&](IPoint tile) { best = std::max(best, getLevel(service, tile)); });
    return best;
}

HouseServicesInfo ServiceLayers::getCurrentServiceLevelsForHouse(const Shard& shard, const Building& house) const
{
    return getCurrentServiceLevelsForHouse(house, getCityCentreBuildValues(shard));
}

HouseServicesInfo
ServiceLayers::getCurrentServiceLevelsForHouse(const Building& house,
                                               const std::array<int, kNumServiceLayers>& centrePercents) const
{
    HouseServicesInfo info;
    if (!isHouse(house.Type())) return info;
    for (int layer = 0; layer < kNumServiceLayers; ++layer) {
        const Commodities service = serviceOf(layer);
        // To earn fully, a house needs the services that its last upgrade required.
        info.neededLevel[layer] = getHouseNeed(getUpgradedType(house.Type(), -1), service);
        const int levelWithoutCentre = getBasicServiceLevelForBuilding(house, service);
        // The centre adds at least one level, but only where the service is available.
        info.level[layer] = centrePercents[layer] > 100 && levelWithoutCentre > 0
                                ? std::max(levelWithoutCentre + 1, centrePercents[layer] * levelWithoutCentre / 100)
                                : levelWithoutCentre;
        if (info.level[layer] < info.neededLevel[layer]) info.missingServices.push_back(service);
    }
    return info;
}

ServiceBuildingsOfHouse calcServicesSupplyingHouse(const Shard& shard, const Building& house)
{
    ServiceBuildingsOfHouse services;
    const TileRect footprint = getFootprint(house);
    forEachService(shard, [&](const Building& building, const ServiceReach& reach) {
        const Disc disc = Disc::around(building.Type(), tileOf(building), reach.range);
        bool isInRange = false;
        bool isAlmostInRange = false;
        footprint.forEachTile([&](IPoint tile) {
            isInRange |= disc.contains(tile);
            isAlmostInRange |= disc.almostContains(tile);
        });
        if (isInRange) services.buildingIDs.push_back(building.buildingID);
        else if (isAlmostInRange) services.outOfRangeServiceBuildingIDs.push_back(building.buildingID);
    });
    return services;
}

ServiceRange GetServiceBuildingRangeTiles(const Shard& shard, buildingTypes type, PlayerID player, IPoint position,
                                          bool isPositionCentre)
{
    ServiceRange tiles;
    const auto reach = GetCommodityRangeAndAmountForServiceBuilding(shard, type, player);
    if (!reach) return tiles;
    Disc disc = Disc::around(type, position, reach->range);
    if (isPositionCentre) disc.centre = position * 2;
    disc.forEachTile([&](IPoint tile) {
        if (disc.contains(tile)) tiles.inRangeTiles.push_back(tile);
        else if (disc.almostContains(tile)) tiles.outOfRangeTiles.push_back(tile);
    });
    return tiles;
}

HousesOfService calcHousesForService(const Shard& shard, buildingTypes type, PlayerID player, IPoint position,
                                     bool isPositionCentre)
{
    HousesOfService houses{.range = GetServiceBuildingRangeTiles(shard, type, player, position, isPositionCentre)};
    for (const IPoint tile : houses.range.inRangeTiles)
        if (const int id = houseOn(shard, tile)) addOnce(houses.houseIDs, id);
    for (const IPoint tile : houses.range.outOfRangeTiles)
        if (const int id = houseOn(shard, tile)) addOnce(houses.outOfRangeHouseIDs, id);
    removeAll(houses.outOfRangeHouseIDs, houses.houseIDs);
    return houses;
}

HouseServicesInfo getServicesOfHouse(const Shard& shard, const Building& house)
{
    const auto layers = std::make_unique<ServiceLayers>();
    layers->generateServiceLayer(shard);
    return layers->getCurrentServiceLevelsForHouse(shard, house);
}

std::vector<int> findHousesInNeed(const Shard& shard, Commodities service, PlayerID player)
{
    std::vector<int> houseIDs;
    if (!isService(service)) return houseIDs;
    const auto layers = std::make_unique<ServiceLayers>();
    layers->generateServiceLayer(shard, service);
    const auto centrePercents = getCityCentreBuildValues(shard);
    const std::vector<Building> buildings = shard.getPlayerBuildings(player);
    for (const Building& house : buildings) {
        if (!isHouse(house.Type())) continue;
        const int serviceLevel = layers->getCurrentServiceLevelsForHouse(house, centrePercents).level[layerOf(service)];
        // A house without the service counts even if its next level doesn't need it.
        if (serviceLevel < std::max(1, getHouseNeed(house.Type(), service))) houseIDs.push_back(house.buildingID);
    }
    // Leaves out the houses that a building will supply as soon as it works.
    for (const Building& building : buildings)
        if (GetCommodityFromServiceBuilding(building.Type()) == service && !building.isBuildingWorking())
            removeAll(houseIDs, calcHousesForService(shard, building.Type(), player, tileOf(building)).houseIDs);
    return houseIDs;
}

// Unused part of the agreed interface:

bool hasAnyServiceLayerChanged(const Shard& shard)
{
    for (int layer = 0; layer < kNumServiceLayers; ++layer)
        if (shard.variables().VAR1_ServiceLayerWasChanged(layer)) return true;
    return false;
}
