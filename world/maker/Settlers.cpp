#include "model/actions/Placement.h"
#include "model/city/BuildingPlacement.h"
#include "model/rules/Buildings.h"
#include "model/shard/PlayerSlots.h"
#include "model/shard/Shard.h"
#include "world/maker/CityMaker.h"
#include "world/maker/MapSide.h"
#include "world/war/Legions.h"

#include <algorithm>

namespace {

constexpr int kFirstHarvest = 8 * Building::kThousandths;  // waits in a new suburb's well and fishery

/// Builds at a position within the suburb. Returns the building's ID, or 0 when something is in the way.
int buildInSuburb(Land& land, int plot, buildingTypes type, IPoint tile)
{
    Shard& shard = land.shard();
    const int size = getBuildingSize(type);
    const TileRect ground = suburbToMap(shard.ShardID, plot, {tile, size});
    if (!land.isOpen(ground)) return 0;
    const auto building = land.build(type, ground.corner(), firstRankOf(type), PlayerID(plot));
    if (!building) return 0;
    clearOfLegions(shard, ground.corner(), size);
    return building->buildingID;
}

/// Builds the houses, the well and the fishery with which a player without a guide begins.
void buildFirstHouses(Land& land, int plot, int numHouses)
{
    // Along the road out, nearest to the forum first.
    constexpr IPoint kHouses[] = {{9, 44}, {13, 44}, {9, 41}, {13, 41}};
    for (int house = 0; house < std::min<int>(numHouses, std::size(kHouses)); ++house)
        buildInSuburb(land, plot, buildingTypes::House_Hovel_1, kHouses[house]);
    for (const auto& [type, x] : {std::pair(buildingTypes::Well, 10), {buildingTypes::FishFarm, 13}})
        if (auto producer = land.shard().findBuilding(buildInSuburb(land, plot, type, {x, 38})))
            producer->set_storedCommodities(kFirstHarvest);
}

/// Builds the suburb's barbarian camps. Returns the ID of the nearest one to the forum; 0 when something is in the way.
int buildCamps(Land& land, int plot, bool hasGuide)
{
    std::vector<TileRect> campGrounds(std::begin(kCampGrounds), std::end(kCampGrounds));
    if (hasGuide) campGrounds.back() = kGuidesCampGround;
    int campID = 0;
    for (const TileRect& ground : campGrounds) {
        campID = buildInSuburb(land, plot, buildingTypes::BarbHall1, ground.corner() + IPoint(1, 1));
        auto camp = land.shard().findBuilding(campID);
        if (!camp) continue;
        camp->set_Player(PlayerID::Nobody);
        camp->set_turnedOn(false);  // quiet until a player wakes it
        camp->set_B4_ArmyID(kFirstCampArmy);
    }
    return campID;  // the last one is the nearest
}

}

void takePlot(Shard& shard, int plot, const Settler& settler)
{
    const auto owner = PlayerID(plot);
    const IPoint tile = forumTile(shard.ShardID, plot);
    Land(shard, /*seed=*/0).build(*shard.getBuildingPtr(plot), buildingTypes::Forum_1, tile, /*rank=*/0, owner);
    shard.setPlayerZoneMapping(shard.getZone(tile), owner);

    ShardResources slot = *shard.getShardResourcePtr(plot);
    slot.Clear();
    // What the plot's former owner has collected from neighbours isn't credited to the new one.
    for (int id = 1; id <= ShardLayout::kNumPlayerSlots; ++id) forgetCollector(*shard.getShardResourcePtr(id), plot);
    slot.set_SR8_UserID(settler.userID);
    slot.set_SR80_Username(settler.name);
    slot.set_SR2_Rank(int16_t(settler.rank));
    slot.set_SR4_AllianceID(-1);  // see showInCity()
    slot.set_SR5_LastActivityTime(shard.gameTick());
}

std::optional<Suburb> settle(Shard& shard, int plot, const Settler& settler)
{
    if (!isFreePlot(shard, plot)) return {};
    laySuburbGround(shard, plot);  // restores the original ground
    takePlot(shard, plot, settler);

    const auto seed = uint32_t(settler.userID);
    Land land(shard, seed);
    Suburb suburb{.forumID = plot};
    if (!settler.bringsOwnBuildings) {
        if (!settler.hasGuide) buildFirstHouses(land, plot, settler.numHouses);
        suburb.barracksID = buildInSuburb(land, plot, buildingTypes::Barracks, {9, 33});
        const IPoint legionsTile = suburbToMap(shard.ShardID, plot, IPoint(14, 34)).corner();
        suburb.legionEntityID = setUpMarker(shard, legionsTile, PlayerID(plot));
    }
    shard.variables().set_VAR1_HouseConnectionsRecalc(true);
    suburb.barbarianCampID = buildCamps(land, plot, settler.hasGuide);
    if (settler.hasGuide) prepareGuidesBattles(shard, plot, suburb.legionEntityID);
    return suburb;
}
